import type { Page } from "@playwright/test";
import { gameFrame, openLobby, tap } from "../e2e/duel/playing";
import { median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

/** The time from the opening of the game's page until its board is visible, in milliseconds. */
const opening = (page: Page) =>
  page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame);
    const find = () => document.querySelector("iframe");
    while (!find()) await frame();
    const begin = performance.now();
    while (find()?.dataset.hidden !== "false") await frame();
    return performance.now() - begin;
  });

/** The start of a game for two: the first time, when it is downloaded, and later ones. */
export default inBrowser(async (service) => {
  const [ann, ben] = [await service.person(), await service.person({ simulated: true })];
  const page = await ann.open("/", { serviceWorkers: "allow" });
  const waits: number[] = [];
  for (let round = 0; round < 6; round++) {
    await openLobby(service, page, [ben.uid, ann.uid]);
    while (!(await service.call("duelist", { uid: ben.uid }))) await page.waitForTimeout(100);
    const opened = opening(page);
    await tap(page, "开始");
    waits.push(await opened);
    await gameFrame(page).getByRole("status").waitFor();
    await tap(page, "关闭");
    await page.locator("iframe").waitFor({ state: "detached" });
  }
  const [first = 0, ...later] = waits;
  return [
    { name: "a game's first start", value: first, unit: "ms" },
    { name: "each later one", value: median(later), unit: "ms", limit: 1000 },
  ];
});
