/*
 * Times three things that a user does with a very long list of members: opening it, scrolling it
 * and searching it. The family is created through the service first, and its settings screen is
 * opened through the page's global `gallery`. Each step relies on the one before, as scrolling and
 * searching use the list that the last opening left on the screen.
 */
import { measureFramePercentage, median } from "./figure";
import { inBrowser } from "./tools/inBrowser";

/** The members of a family of a thousand, with the processor slowed down four times. */
export default inBrowser(async (service) => {
  const members: number[] = [];
  // With the owner these make a thousand. The numbers run from 0 to 998, so the search for 听风777
  // below fits exactly one name, whereas 听风77 would also fit 770 to 779.
  for (let number = 0; number < 999; number++) members.push((await service.person({ name: `听风${number}号` })).uid);
  const ann = await service.person({ name: "阿柚" });
  await service.call("group", { id: 900_001, name: "晚风", icon: "place/18.webp", owner: ann.uid, members });
  const page = await ann.open("/?gallery");
  await page.waitForFunction("globalThis.gallery");
  await page.evaluate(() => void gallery.getManager("fleet").openFleetSettingScreen({ groupId: 900_001 }));
  const devtools = await page.context().newCDPSession(page);
  await page.getByRole("button", { name: "成员列表" }).waitFor();
  // Set before the first opening, so that all three figures are taken with the slow processor.
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });

  /** The time from the tap until the first row is drawn. */
  const openList = () =>
    page.evaluate(async () => {
      const entry = [...document.querySelectorAll("button")].find((button) => button.textContent === "成员列表");
      const start = performance.now();
      entry?.click();
      // Looks once in each frame, so the result is accurate to about one frame.
      while (!document.querySelector("[data-place=shown] input")) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
  const opened: number[] = [];
  for (let time = 0; time < 5; time++) {
    await page.waitForTimeout(1000);
    opened.push(await openList());
    await page.waitForTimeout(1000);
    // The fifth list stays open for the scrolling and the search.
    if (time < 4) await page.evaluate(() => void gallery.stack.top?.close());
  }

  // A negative distance scrolls towards the end of the list. At 3000 pixels a second, 12,000
  // pixels take four seconds.
  const scroll = { x: 195, y: 600, yDistance: -12_000, speed: 3000 };
  const kept = await measureFramePercentage(page, () => devtools.send("Input.synthesizeScrollGesture", scroll));
  await page.locator("[data-place=shown] input").focus();
  // Lets the list come to rest after the scrolling and the focus, so that their work does not
  // count as part of the search.
  await page.waitForTimeout(2000);
  const typed = await page.evaluate(async () => {
    const field = document.querySelector<HTMLInputElement>("[data-place=shown] input");
    const start = performance.now();
    // Calls the setter of the prototype, past any `value` property that a user interface library
    // may have put on the field itself. The event after it announces the change.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")?.set?.call(field, "听风777");
    field?.dispatchEvent(new Event("input", { bubbles: true }));
    // The search counts as finished when at most one row is left.
    while (document.querySelectorAll("[data-place=shown] article").length > 1) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
  return [
    { name: "a list of 1,000 members opens", value: median(opened), unit: "ms", limit: 100 },
    { name: "one of them is found", value: typed, unit: "ms", limit: 50 },
    { name: "frames kept while they scroll", value: kept, unit: "%", min: 92 },
  ];
});
