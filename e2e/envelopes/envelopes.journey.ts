import type { Page } from "@playwright/test";
import { expect, goBack, type Person, test } from "../journey";

const tap = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last().tap();

/** Sends a red envelope from a chat, paid from the balance. */
async function send(page: Page, fill: () => Promise<unknown>) {
  await tap(page, "更多");
  await tap(page, "红包");
  await fill();
  await page.getByRole("button", { name: "塞钱进红包" }).dblclick();
  await tap(page, "账户余额");
  await expect(page.getByText("已打赏成功")).toBeVisible();
}

test("the money in a red envelope reaches a friend only once its sender confirms it, and both see its state", {
  tag: "@plain",
}, async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚", money: 10_000 }), await service.person({ name: "小北" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const [hers, his] = [await ann.open(`/userChat/private/${ben.uid}/x`), await ben.open(`/userChat/private/${ann.uid}/x`)];
  await send(hers, async () => {
    await tap(hers, "520");
    await hers.getByLabel("或者自定义红包大小").fill("6.5");
    await tap(hers, "塞钱进红包");
    await expect(hers.getByText("红包金额只支持整数")).toBeVisible();
    await tap(hers, "66");
    await tap(hers, "再次确认");
  });
  expect(await service.call("audit", { uids: [ann.uid, ben.uid] })).toEqual({ total: 10_000, held: 6600 });

  const [line, seen] = [/Quorin红包/, (page: Page, text: string) => expect(page.getByText(text)).toBeVisible()];
  await tap(his, line);
  await seen(his, "阿柚 发给你的红包");
  await expect(his.getByRole("button", { name: "退还" })).toBeVisible();
  await tap(hers, line);
  await seen(hers, "等待确认中");
  await tap(hers, "完成");
  await seen(hers, "已完成");
  await seen(his, "已完成"); // the page that he has open is updated
  await expect(his.getByText("「阿柚」确认了66元红包").first()).toBeVisible();
  expect(await service.call("audit", { uids: [ann.uid, ben.uid] })).toEqual({ total: 10_000, held: 0 });
});

test("a family shares a red envelope, whose message then leads to the list of shares, also on another phone", async ({
  service,
}) => {
  const people = await Promise.all(["阿柚", "小北", "猫猫"].map((name) => service.person({ name, money: 10_000 })));
  const [ann, ben, cat] = people as [Person, Person, Person];
  const id = 900_000 + (ann.uid % 90_000);
  await service.call("group", { id, name: "晚风家族", owner: ann.uid, members: [ben.uid, cat.uid] });
  await service.call("message", { from: ann.uid, to: { group: id }, content: "在吗" });
  const open = (who: Person) => who.open(`/userChat/group/${id}/x`);
  const hers = await open(ann);
  await expect(hers.getByText("在吗")).toBeVisible(); // a phone that is still starting would miss the notice that a share was taken
  await send(hers, async () => {
    await hers.getByLabel("总金额").fill("0.03");
    await hers.getByLabel("红包个数").fill("4");
    await tap(hers, "塞钱进红包");
    await expect(hers.getByText("红包个数不能超过家族人数")).toBeVisible();
    await hers.getByLabel("红包个数").fill("1");
  });

  const [his, theirs] = [await open(ben), await open(cat)];
  for (const page of [his, theirs]) await tap(page, "领红包");
  await expect(theirs.getByRole("button", { name: "开红包" })).toBeVisible();
  await service.call("fault", { path: "fleet/packageOpen", answer: "cut", times: 1 });
  await tap(his, "开红包"); // the response gets lost, but the user receives his share
  const list = (page: Page) => expect(page.getByRole("heading", { name: "红包详情" })).toBeVisible();
  await list(his);
  await expect(his.getByText("已领取1/1个, 共0.03/0.03元")).toBeVisible();
  await expect(hers.getByText("「小北」领取了你的红包，红包已被领完")).toBeVisible();
  await goBack(his);
  await tap(his, "领红包");
  await list(his);
  await expect(his.getByRole("button", { name: "开红包" })).toHaveCount(0);

  await expect(theirs.getByText("手慢了，红包派完了")).toBeVisible();
  await tap(theirs, "查看领取详情>");
  await list(theirs);

  const another = await open(ben);
  await tap(another, "领红包");
  await list(another);
});
