/*
 * Measures the share of frames kept in two movements: scrolling the list of 60 rooms, and dragging
 * a sheet inside one of them. Both run on the same page with the same throttling, which is set
 * once the start has settled.
 */
import { fingerOn } from "../e2e/finger";
import { measureFramePercentage } from "./figure";
import { inBrowser } from "./tools/inBrowser";

/** The frames drawn while a finger moves something, with the processor slowed down four times. */
export default inBrowser(async (service) => {
  for (let room = 0; room < 60; room++) {
    const { uid } = await service.person();
    const { rid } = await service.call("room", { owner: uid, name: `小屋${room}`, type: "king" });
    await service.call("member", { rid, uid, act: "enter" });
  }
  const page = await (await service.person()).open();
  await page.getByText("小屋59").waitFor();
  await page.waitForTimeout(3000); // until the start has finished its work in the background
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const finger = await fingerOn(page);
  // A negative distance moves down the list. At 3,000 pixels per second, 4,000 pixels take about
  // 1.3 seconds.
  const scroll = (yDistance: number) =>
    devtools.send("Input.synthesizeScrollGesture", { x: 195, y: 500, yDistance, speed: 3000 });
  const list = await measureFramePercentage(page, async () => {
    await scroll(-4000);
    // Scrolls back by the same distance, so that the list is where it was when the room is tapped
    // next.
    await scroll(4000);
  });

  await page.getByText("小屋59").tap();
  await page.getByRole("button", { name: "表情" }).tap();
  await page.getByRole("dialog").waitFor();
  await page.waitForTimeout(1000);
  const sheet = await measureFramePercentage(page, async () => {
    await finger.down(195, 620);
    // A short pull of 30 pixels comes first, then 70 more downwards, then 100 back up. The finger
    // is lifted where it touched down.
    await finger.move([195, 620], [195, 650], 100);
    await finger.move([195, 650], [195, 720], 800);
    await finger.move([195, 720], [195, 620], 800);
    await finger.up();
  });
  return [
    { name: "frames kept while the rooms at home scroll", value: list, unit: "%", min: 95 },
    { name: "frames kept while a room's sheet is dragged", value: sheet, unit: "%", min: 95 },
  ];
});
