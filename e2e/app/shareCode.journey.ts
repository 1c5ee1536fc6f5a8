import { setAway } from "../away";
import { expect, test } from "../journey";

test("a copied room code opens the room once, and other texts stay in the clipboard", async ({ service }) => {
  const [ann, host] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "晚风电台" });
  const page = await ann.open();
  const copy = (text: string) => page.evaluate((text) => navigator.clipboard.writeText(text), text);
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  /** Switches to another app for a moment, and back. */
  const lookAway = async () => {
    for (const isAway of [true, false]) await setAway(page, isAway);
  };
  await page.getByRole("tab", { name: "我的" }).waitFor();

  await copy("￥invitecode/7￥");
  await lookAway();
  await copy(`来听歌 ￥/room/${rid}￥ 等你`);
  await lookAway();
  await expect(page.getByText("晚风电台")).toBeVisible();
  await expect.poll(copied).toBe("");
});
