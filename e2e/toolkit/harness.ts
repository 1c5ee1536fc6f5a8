import { test as journey } from "../journey";
import { settleBeforeNavigation } from "../settled";
import { tapLikeThumbs } from "../thumb";
import { buildDemo, demoAddress, serveDemo } from "./demoPage";

let demo: ReturnType<typeof buildDemo> | undefined; // no worker fixture, for which Playwright would start another worker

export const test = journey.extend({
  baseURL: demoAddress,
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  page: async ({ page }, use) => {
    demo ??= buildDemo();
    await serveDemo(page, await demo);
    await tapLikeThumbs(page);
    settleBeforeNavigation(page);
    await use(page);
  },
});
