import { test as base } from "@playwright/test";
import { buildDemo, demoAddress, serveDemo } from "./demoPage";

export const test = base.extend<object, { demo: Awaited<ReturnType<typeof buildDemo>> }>({
  // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
  demo: [async ({}, use) => use(await buildDemo()), { scope: "worker" }],
  baseURL: demoAddress,
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  page: async ({ page, demo }, use) => {
    await serveDemo(page, demo);
    await use(page);
  },
});
