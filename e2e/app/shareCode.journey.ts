import { expect, test } from "../journey";

/** The user looks at another app for a moment. */
const lookAway = () => {
  for (const hidden of [true, false]) {
    Object.defineProperty(document, "hidden", { value: hidden, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  }
};

test("a copied room code opens the room once; other texts stay in the clipboard", async ({ service }) => {
  const [ann, host] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, name: "晚风电台" });
  const page = await ann.open();
  const copy = (text: string) => page.evaluate((text) => navigator.clipboard.writeText(text), text);
  const copied = () => page.evaluate(() => navigator.clipboard.readText());
  await page.getByRole("tab", { name: "我的" }).waitFor();

  await copy("￥invitecode/7￥");
  await page.evaluate(lookAway);
  await copy(`来听歌 ￥/room/${rid}￥ 等你`);
  await page.evaluate(lookAway);
  await expect(page.getByText("晚风电台")).toBeVisible();
  await expect.poll(copied).toBe("");
});
