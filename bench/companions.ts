/*
 * Creates 4,000 simulated people, opens the list of one game and keeps jumping to its end until
 * nothing more loads. Only then is the processor throttled, so that loading costs nothing in the
 * measured part, which is a series of touch scrolls from the top.
 */
import { measureFramePercentage } from "./figure";
import { inBrowser } from "./tools/inBrowser";

/** Scrolls a list of companions that is fully loaded, with the processor slowed down four times. */
export default inBrowser(async (service) => {
  // about half of them offer the game whose list is opened
  for (let number = 0; number < 4000; number++) await service.person({ simulated: true, role: 3, sign: "晚上九点，准时开麦" });
  const page = await (await service.person()).open();
  await page.getByRole("tab", { name: "发现" }).tap();
  await page.getByRole("button", { name: "游戏大神" }).tap();
  const card = page.getByRole("article").first();
  await card.waitFor();
  const rows = await card.evaluate(async (article) => {
    let list: Element | null = article;
    // Climbs to the nearest ancestor whose content overflows; a difference of one pixel may be
    // rounding.
    while (list && list.scrollHeight <= list.clientHeight + 1) list = list.parentElement;
    if (!list) throw new Error("The list does not scroll");
    const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
    let height = 0;
    for (let idle = 0; idle < 40; idle++) {
      // Growth resets the counter, so the loop ends after about two seconds without new rows.
      if (list.scrollHeight > height) idle = 0;
      height = list.scrollHeight;
      list.scrollTo(0, height);
      await pause(50);
    }
    list.scrollTo(0, 0);
    return list.scrollHeight / article.clientHeight;
  });
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  await page.waitForTimeout(1000);
  // One gesture lasts 12,000 / 3,000 = 4 seconds. It is made three times without returning, so the
  // list needs over 36,000 pixels.
  const scroll = { x: 195, y: 600, yDistance: -12_000, speed: 3000 };
  const kept = await measureFramePercentage(page, () => devtools.send("Input.synthesizeScrollGesture", scroll));
  if (rows < 1500) throw new Error(`Only ${rows} companions were listed`);
  return [{ name: "frames kept while 2,000 companions scroll", value: kept, unit: "%", min: 95 }];
});
