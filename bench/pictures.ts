/*
 * Counts how often pictures travel over the network when a room shows the same emote again and
 * again, and when the page is loaded a second time. One person writes the lines through the
 * service while another watches in a browser. The two lists of transfers are compared by address.
 */
import type { Page } from "@playwright/test";
import { inBrowser } from "./tools/inBrowser";

const lines = 60;

/** The pictures that the page has loaded over the network, each as often as it was transferred. */
const transfers = (page: Page) =>
  page.evaluate(() => {
    const files = performance.getEntriesByType("resource") as PerformanceResourceTiming[];
    // A file from the browser's cache has a `transferSize` of 0 and is dropped. An address that
    // was transferred twice stays in the list twice, which is what the figures count.
    return files.filter(({ name, transferSize }) => name.includes("/storage/") && transferSize).map(({ name }) => name);
  });

/** A room in which all visitors send the same emote. */
export default inBrowser(async (service) => {
  const { uid } = await service.person();
  const { rid } = await service.call("room", { owner: uid });
  await service.call("member", { rid, uid, act: "enter" });
  const ticket = await service.call("ticket", { uid: (await service.person()).uid });
  const page = await service.guest(`/room/${rid}?as=${ticket}`, { serviceWorkers: "allow" });
  const watch = async () => {
    await page.getByText("安全提示").waitFor();
    for (let line = 0; line < lines; line++) {
      await service.call("member", { rid, uid, act: "write", text: "跳舞", extra: { emote: "dance_new" } });
    }
    // Ten of the pictures must be there before the transfers are read.
    await page.locator('img[src*="dance_new"]').nth(9).waitFor();
    return transfers(page);
  };
  const first = await watch();
  // The reload starts a new list of resource entries but keeps the browser's caches, so the second
  // list holds only what was fetched again.
  await page.reload();
  const second = await watch();
  const emotes = first.filter((name) => name.includes("dance_new"));
  // Pictures that appear for the first time after the reload do not count.
  const known = second.filter((name) => first.includes(name));
  return [
    { name: `transfers of one picture in ${lines} lines`, value: emotes.length, unit: "", limit: 1 },
    { name: "transfers of known pictures at the next start", value: known.length, unit: "", limit: 0 },
  ];
});
