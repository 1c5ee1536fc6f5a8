import type { Page } from "@playwright/test";
import { expect, type Person, type Service, test } from "../journey";
import { textsAloneAt130 } from "../textsAloneAt130";

async function couple(service: Service) {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "小北" })];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  await service.call("learn", { uid: ben.uid, cid: 2, price: 1000 });
  return { ann, ben };
}

const chat = (who: Person, other: Person) => who.open(`/userChat/private/${other.uid}/x`);
const tap = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).tap();
const offers = (page: Page, name: string) => expect(page.getByRole("button", { name, exact: true })).toBeVisible();

test("buyer and companion follow an order above their chat, whose messages do not move", { tag: "@plain" }, async ({
  service,
}) => {
  const { ann, ben } = await couple(service);
  for (let line = 1; line <= 40; line++) await service.call("message", { from: ben.uid, to: ann.uid, content: `第${line}句` });
  const [hers, his] = [await chat(ann, ben), await chat(ben, ann)];
  const line = hers.getByText("第25句");
  await line.scrollIntoViewIfNeeded();
  await offers(hers, "送我一个礼物吧");
  const placeOf = async () => Math.round((await line.boundingBox())?.y ?? 0);
  const place = await placeOf();

  const gifts = [{ gid: 1, num: 2, price: 1000, name: "玫瑰" }];
  await service.call("booking", { buyer: ann.uid, companion: ben.uid, version: 1, gifts });
  await offers(hers, "加送礼物");
  await offers(his, "「阿柚」发起了邀约，点击查看");
  await offers(his, "「阿柚」已支付20元");
  await tap(his, "确认");
  await tap(hers, "完成");
  await expect(hers.getByText(/服务还没有开始，完成后20\.00元/)).toBeVisible();
  await tap(hers, "取消");
  await expect(hers.getByText("等对方开始")).toBeVisible();
  await tap(his, "开始");
  await expect(hers.getByRole("button", { name: "完成", exact: true })).toHaveCount(0);
  await expect.poll(placeOf).toBe(place);
  await expect(his.getByText(/^我上号啦，约好的.+现在开始，可以吗/)).toBeVisible();
  // The companion cannot accept his own request.
  await expect(his.getByRole("button", { name: "同意", exact: true })).toHaveCount(0);

  await service.call("fault", { path: "order/getChatOrders", answer: 500, times: 3 });
  await hers.getByRole("button", { name: /条新消息/ }).tap();
  await tap(hers, "同意");
  await expect.poll(() => service.call("fault", {})).toEqual([]);
  await service.call("fault", { path: "order/modState", answer: "cut", times: 1 });
  await tap(hers, "完成"); // the change is shown although its response got lost
  await expect(hers.getByRole("heading", { name: "邀约评价" })).toBeVisible();
  await expect(his.getByRole("heading", { name: "邀约评价" })).toBeVisible();
});

test("buyer and companion read in their chat that an order is not paid yet, also if the companion is simulated", {
  tag: "@plain",
}, async ({ service }) => {
  const [ann, ben] = [await service.person({ name: "阿柚" }), await service.person({ name: "小北", simulated: true, role: 3 })];
  await service.call("learn", { uid: ben.uid, cid: 2, price: 1000 });
  const [hers, his] = [await chat(ann, ben), await chat(ben, ann)];
  const gifts = [{ gid: 1, num: 2, price: 1000, name: "玫瑰" }];
  const order = { buyer: ann.uid, companion: ben.uid, version: 1, gifts };
  await service.call("booking", { ...order, isPaid: false });
  await expect(hers.getByText("未支付，等对方接单")).toBeVisible();
  await expect(his.getByText("未支付，等你接单")).toBeVisible();
  // An unpaid order cannot be refused, as there is nothing to refund.
  await expect(his.getByRole("button", { name: "拒绝", exact: true })).toHaveCount(0);
  await tap(his, "确认");
  await expect(hers.getByText("未支付，等对方开始")).toBeVisible();
  await service.call("clock", { shift: 30_000 });
  await hers.getByRole("button", { name: "「阿柚」还没有支付，点击查看" }).tap();
  await expect(hers.getByText("未支付，等对方开始").last()).toBeVisible();

  await service.call("booking", order); // a paid order is shown first
  await expect(his.getByText("等你接单", { exact: true })).toBeVisible();
});

test("an offer that the user has closed stays away on this phone", async ({ service }) => {
  const { ann } = await couple(service);
  const cat = await service.person({ name: "猫猫" });
  const page = await chat(cat, ann);
  await tap(page, "关注");
  await expect(page.getByText("已关注")).toBeVisible();
  await offers(page, "送我一个礼物吧");
  await tap(page, "不感兴趣");
  await offers(page, "甜蜜守护");
  await page.reload();
  await offers(page, "甜蜜守护");
  await tap(page, "不感兴趣");
  await expect(page.getByRole("button", { name: "不感兴趣" })).toHaveCount(0);
});

test("a companion reads how much the buyer wants back, and why, before he accepts the refund", async ({ service }) => {
  const { ann, ben } = await couple(service);
  const { id } = await service.call("booking", { buyer: ann.uid, companion: ben.uid, state: "service_accept" });
  const [hers, his] = [await chat(ann, ben), await chat(ben, ann)];
  await tap(hers, "申请退款");
  await tap(hers, "迟到早退");
  await tap(hers, "提交");
  await tap(his, "接受退款");
  await expect(his.getByText("10.00元")).toBeVisible();
  await expect(his.getByRole("definition").getByText("迟到早退")).toBeVisible();
  await tap(his, "接受");
  await offers(hers, "10元已退款给「阿柚」");
  await hers.getByRole("button", { name: "10元已退款给「阿柚」" }).tap();
  await expect(hers).toHaveURL(new RegExp(`/orderdetail/1344200\\d*${id}\\b`));
});

test("with large text an order's state is not cut off, and its next steps stay visible on a small phone", async ({ service }) => {
  const { ann, ben } = await couple(service);
  await service.call("booking", { buyer: ann.uid, companion: ben.uid, state: "service_accept" });
  const page = await chat(ann, ben);
  const turn = page.getByText("进行中，等你完成");
  await expect(turn).toBeVisible(); // Chromium lays out what appears after a change of text size by the old size
  const cutOff = () => turn.evaluate((text) => text.scrollWidth - text.clientWidth);
  const style = await page.addStyleTag(textsAloneAt130);
  await expect.poll(cutOff).toBe(0);
  await expect(turn).toBeInViewport({ ratio: 1 });
  await style.evaluate((tag: HTMLStyleElement) => tag.remove());
  await page.evaluate(() => void (document.documentElement.style.fontSize = "130%"));
  await expect.poll(cutOff).toBe(0);
  await page.setViewportSize({ width: 320, height: 480 });
  await page.evaluate(() => void (document.documentElement.style.fontSize = "200%"));
  for (const name of ["申请退款", "完成"])
    await expect(page.getByRole("button", { name, exact: true })).toBeInViewport({ ratio: 1 });
});
