/*
 * Checks that a user can tie this phone's number to the account with one tap, from a dialog opened
 * by script and from a room that asks for verification before writing. In both cases the
 * confirming button sits in an embedded `phoneauth` page, so the tests reach it through a frame
 * locator.
 */
import { expect, test } from "../journey";

test("a user who must verify himself binds this phone's number, or goes on to the identity check", async ({ service }) => {
  const page = await (await service.person({ name: "阿柚" })).open("/?gallery");
  // The tab shows that the app has started. Before that, the manager called on the next line might
  // not be registered.
  await page.getByRole("tab", { name: "我的" }).waitFor();
  await page.evaluate(() => void gallery.getManager("main").openAuthDialog({ type: 1 }));
  await page.getByText("本机号码一键绑定").click();
  await page.frameLocator("iframe[src*=phoneauth]").getByRole("button", { name: "本机号码一键登录" }).click();
  await expect(page.getByText("绑定成功")).toBeVisible();

  await page.keyboard.press("Escape"); // the Escape key must not close the dialog
  await page.getByText("遇到问题").click();
  await expect(page.getByRole("button", { name: "身份认证" })).toBeVisible();
  await page.getByRole("button", { name: "关闭" }).last().click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
});

test("a user who binds his phone number in a room can write there at once", async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚", mobile: "" }), await service.person({ name: "北岛" })];
  const { rid } = await service.call("room", { owner: ben.uid, needVerify: 1 });
  const page = await ann.open(`/room/${rid}`);
  await page.getByRole("button", { name: "发言" }).click();
  await page.getByText("本机号码一键绑定").click();
  await page.frameLocator("iframe[src*=phoneauth]").getByRole("button", { name: "本机号码一键登录" }).click();
  await expect(page.getByText("绑定成功")).toBeVisible();
  await page.getByRole("button", { name: "关闭" }).last().click();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  // There is no reload after the binding, so the open page itself has to know that the user may
  // write now.
  await page.getByRole("button", { name: "发言" }).click();
  await expect(page.getByRole("textbox")).toBeVisible();
});
