import { expect, goBack } from "../journey";
import { test } from "../link/harness";
import { createFriends, expectHearing, openCall, openChat, openPhone, talkInRoom, tap } from "./calling";

test("two friends talk in a call, and the room of one of them hears him again only afterwards", async ({ service, script }) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const mia = await service.person();
  const [annPage, benPage, miaPage] = await talkInRoom(service, script, [ann, ben, mia]);
  await openCall(annPage, ben);
  await expect(benPage.getByText("请选择是否接听")).toBeVisible();
  await expect(benPage.getByRole("heading", { name: "阿柚" })).toBeVisible();
  await tap(benPage, "接听");
  await expectHearing(benPage, 440).toBe(true);
  await expectHearing(annPage, 1200).toBe(true);
  await expectHearing(miaPage, 440).toBe(false);
  await goBack(annPage);
  await expect(annPage.getByText("再按一次返回将结束通话")).toBeVisible();
  await expect(annPage.getByText(/^00:\d\d$/)).toBeVisible();
  await tap(annPage, "静音");
  await expectHearing(benPage, 440).toBe(false);

  await benPage.waitForTimeout(1100); // the length of a call is counted in whole seconds
  await tap(benPage, "取消");
  await expect(annPage.getByText(/^(对方已取消通话|通话已结束)$/)).toBeVisible(); // the voice may end before the reason arrives
  for (const page of [annPage, benPage]) await expect(page.getByText("语音通话中")).toHaveCount(0);
  await expectHearing(miaPage, 440).toBe(true);

  await openChat(annPage, ben);
  await openChat(benPage, ann);
  const lengths = () => Promise.all([annPage, benPage].map((page) => page.getByText(/^通话 \d+秒$/).textContent()));
  await expect.poll(async () => new Set(await lengths()).size).toBe(1);
});

test("a call that is refused, given up or made to a busy friend ends once, and the other side reads why", async ({ service }) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const mia = await service.person({ name: "小鹿" });
  await service.call("relation", { uid: mia.uid, act: "befriend", to: ben.uid });
  const [annPage, benPage, miaPage] = await Promise.all([ann.open("/?gallery"), ben.open("/?gallery"), mia.open("/?gallery")]);
  const rings = benPage.getByText("请选择是否接听");

  await openCall(annPage, ben);
  await expect(rings).toBeVisible();
  await tap(benPage, "取消");
  await expect(annPage.getByText("对方已拒绝通话")).toBeVisible();
  for (const page of [annPage, benPage]) await expect(page.getByText("即将退出")).toHaveCount(0);

  await openCall(annPage, ben);
  await expect(rings).toBeVisible();
  await openCall(miaPage, ben);
  await expect(miaPage.getByText("对方正忙，无法接听")).toBeVisible();
  await expect(benPage.getByRole("heading", { name: "阿柚" })).toBeVisible();

  await tap(annPage, "取消");
  await expect(benPage.getByText("对方已取消通话")).toBeVisible();
  await expect(rings).toHaveCount(0);
});

test("a call goes on after a reconnect, and ends when one side does not come back", async ({ service, script }) => {
  const [ann, ben] = await createFriends(service, "阿柚", "北岛");
  const [annPage, benPage] = await Promise.all([openPhone(ann, script, 440), openPhone(ben, script, 1200)]);
  await openCall(annPage, ben);
  await tap(benPage, "接听");
  await expectHearing(benPage, 440).toBe(true);
  await service.call("cut", { port: "api" });
  await expect(benPage.getByText("网络连接中断，正在重试")).toBeVisible();
  await expectHearing(benPage, 440).toBe(true);
  await expectHearing(annPage, 1200).toBe(true);

  await annPage.context().close();
  await expect(benPage.getByText("语音通话中")).toHaveCount(0);
});
