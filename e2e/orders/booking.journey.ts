import type { Page } from "@playwright/test";
import { fingerOn, waitUntilStill } from "../finger";
import { expect, goBack, type Person, type Service, test } from "../journey";
import { answerPayApp, openPayApp } from "../pay/payApp";

async function couple(service: Service) {
  const ann = await service.person({ name: "阿柚", money: 10_000 });
  const ben = await service.person({ name: "小北" });
  await service.call("learn", { uid: ben.uid, cid: 2, price: 1000 });
  return { ann, ben, uids: [ann.uid, ben.uid] };
}

/** Opens a person's newest order. */
async function openOrder(who: Person): Promise<Page> {
  const page = await who.open();
  await page.getByRole("tab", { name: "我的" }).tap();
  await page.getByRole("button", { name: "邀约", exact: true }).tap();
  await page
    .getByRole("button", { name: /王者荣耀$/ })
    .first()
    .tap();
  return page;
}

/** Waits for a visible text, because hidden lists may contain the same. Changes by the other user may arrive late. */
const seen = (page: Page, text: string | RegExp) => expect(page.getByText(text).filter({ visible: true }).first()).toBeVisible();

const stars = (page: Page, label: string, count: number) =>
  page
    .getByRole("group", { name: label })
    .getByRole("button", { name: `${count}` })
    .tap();

test("buyer and companion follow an order from their chat to both ratings, and each sees the other's steps", {
  tag: "@plain",
}, async ({ service, plain }) => {
  const { ann, ben, uids } = await couple(service);
  const hers = await ann.open("/?gallery");
  const place = { type: "private" as const, targetId: ben.uid, title: "小北" };
  await hers.evaluate((place) => void gallery.getManager("chat").openUserChatScreen(place), place);
  await hers.getByRole("button", { name: "技能", exact: true }).tap();
  await hers.getByRole("button", { name: "王者荣耀" }).tap();
  await hers.getByRole("option", { name: "花束" }).tap();
  await hers.getByRole("button", { name: "赠送数量" }).tap();
  await hers.getByRole("button", { name: "2个" }).tap();
  await expect(hers.getByText("66", { exact: true })).toHaveCount(2); // the price of two bouquets, and of another gift in the list
  await service.call("fault", { path: "order/create", answer: "cut", times: 1 });
  const order = hers.getByRole("button", { name: "立即邀约" });
  await order.dblclick();
  if (plain) {
    await expect(hers.getByText("服务器连接失败")).toBeVisible();
    await order.tap(); // the app does not repeat the request by itself, or a plain service would create a second order
  }
  await expect(hers.getByPlaceholder("请输入内容...")).toBeVisible();
  expect(await service.call("audit", { uids })).toEqual({ total: 10_000, held: 6600 });

  const his = await openOrder(ben);
  await his.getByRole("button", { name: "确认" }).tap();
  await his.getByRole("button", { name: "立即开始" }).tap();
  await service.call("fault", { path: "order/modState", answer: "cut", times: 1 });
  await hers.getByRole("button", { name: "同意" }).tap();
  await seen(hers, "您已同意"); // her consent is shown, though its response got lost
  await seen(his, /^进行中$/); // the whole text, because a banner contains the word in a sentence
  await hers.getByText(/现在开始，可以吗/).tap();
  await seen(hers, "邀约详情");
  await waitUntilStill(hers); // or else the button of the same name in the chat below could be tapped
  await hers.getByRole("button", { name: "完成" }).tap();
  await expect(hers.getByRole("heading", { name: "邀约评价" })).toBeVisible();

  await hers.getByPlaceholder("亲，大神的服务如何？").fill("很稳");
  await hers.touchscreen.tap(195, 6); // a tap beside the dialog must not discard the text
  await hers.getByRole("button", { name: "提交" }).tap();
  await expect(hers.getByText("请对该次邀约评分")).toBeInViewport();
  await expect(hers.getByPlaceholder("亲，大神的服务如何？")).toHaveValue("很稳");
  for (const label of ["资料一致", "服务态度", "过程体验"]) await stars(hers, label, 4);
  for (const tag of ["有耐心", "准时", "会聊天", "不催不吼"]) await hers.getByRole("button", { name: tag }).tap();
  await expect(hers.getByText("最多只能选择三个标签")).toBeVisible();
  await service.call("fault", { path: "order/vote2", answer: "cut", times: 1 });
  await hers.getByRole("button", { name: "提交" }).tap();
  await seen(hers, "已完成");
  await expect(hers.getByRole("heading", { name: "邀约评价" })).toBeHidden();

  await his
    .getByRole("button", { name: "阿柚的主页" })
    .last()
    .tap({ position: { x: 37, y: 66 }, trial: true }); // the lower half of her portrait can be tapped
  await stars(his, "用户态度", 5);
  await his.getByRole("button", { name: "提交" }).tap();
  await expect(his.getByRole("img", { name: "态度状态 5/5" })).toBeVisible();
  await expect(hers.getByRole("img", { name: "态度状态 4/5" })).toBeVisible();
  expect(await service.call("audit", { uids })).toEqual({ total: 10_000, held: 0 });
  await goBack(his);
  await expect(his.getByRole("img", { name: "评价 4/5" })).toBeVisible();
  await expect(his.getByRole("button", { name: /王者荣耀$/ })).toHaveCount(1); // the lost response left no second order
});

test("a buyer who taps twice on the button that ends one of two orders does not end the other one, and can rate the first", async ({
  service,
}) => {
  const { ann, ben, uids } = await couple(service);
  const running = { buyer: ann.uid, companion: ben.uid, state: "service_accept" } as const;
  const [{ money }] = [await service.call("booking", running), await service.call("booking", running)];
  const page = await ann.open("/?gallery");
  const place = { type: "private" as const, targetId: ben.uid, title: "小北" };
  await page.evaluate((place) => void gallery.getManager("chat").openUserChatScreen(place), place);
  const done = page.getByRole("button", { name: "完成", exact: true });
  const tapped = await done.elementHandle();
  await done.tap();
  await expect.poll(() => tapped?.evaluate((button) => button.isConnected)).toBe(false);
  await expect(done).toBeVisible();
  await expect(page.getByRole("heading", { name: "邀约评价" })).toBeVisible();
  expect((await service.call("audit", { uids })).held).toBe(money);
});

test("a buyer asks for a refund with a reason, the companion refuses, and the platform decides", { tag: "@plain" }, async ({
  service,
  plain,
}) => {
  const { ann, ben, uids } = await couple(service);
  const gifts = [
    { gid: 1, num: 1, price: 3300, name: "花束" },
    { gid: 2, num: 1, price: 1880, name: "小熊" },
  ];
  await service.call("booking", { buyer: ann.uid, companion: ben.uid, state: "service_accept", version: 1, gifts });
  const [hers, his] = [await openOrder(ann), await openOrder(ben)];
  await seen(hers, "51.8元");
  await hers.getByRole("button", { name: "申请退款" }).tap();
  await hers.getByRole("button", { name: "迟到早退" }).tap();
  await hers.getByPlaceholder("简要描述下问题，有利于客服更好的处理哦~").fill("等了:二十分钟");
  // Loses only the response, so the form closes.
  await service.call("fault", { path: "order/cancel", answer: "cut", times: 1 });
  await hers.getByRole("button", { name: "提交" }).tap();
  await seen(his, "等了:二十分钟");
  await his.getByRole("button", { name: "拒绝" }).tap();
  await hers.getByRole("button", { name: "申述" }).tap();
  await seen(his, "申诉中");
  await service.call("live", { ms: 60_000 });
  const verdict = plain ? /^已(退款|完成)$/ : /^平台(没有)?同意退款，51\.8元已/;
  for (const page of [hers, his]) await seen(page, verdict);
  expect((await service.call("audit", { uids })).held).toBe(0);
});

test("a buyer who never appears gets his money back, and one who does reads until when he can ask for a refund", async ({
  service,
}) => {
  const { ann, ben, uids } = await couple(service);
  const order = { buyer: ann.uid, companion: ben.uid, state: "service_god" } as const;
  const pass = (hours: number) => service.call("clock", { shift: hours * 3_600_000 });
  const { money } = await service.call("booking", order);
  const his = await openOrder(ben);
  await seen(his, /「阿柚」没有答复的话，邀约自动开始/);
  await pass(0.75);
  await seen(his, /「阿柚」没有上线的话，\d+元自动退回/);
  await pass(24);
  await seen(his, /^「阿柚」一直没有上线，\d+元已退回给「阿柚」/);
  expect(await service.call("audit", { uids })).toEqual({ total: 10_000 + money, held: 0 });

  await service.call("booking", order);
  await pass(0.75);
  const hers = await openOrder(ann);
  await seen(hers, /「阿柚」没有申请退款的话，\d+元自动付给「小北」/);
  await hers.getByRole("button", { name: "聊天" }).tap();
  await seen(hers, /^提醒：.*「阿柚」没有申请退款的话/);
  await pass(24);
  await seen(hers, /^邀约已自动完成，\d+元已付给「小北」/);
  expect(await service.call("audit", { uids })).toEqual({ total: 10_000 + 2 * money, held: 0 });
});

test("a companion refuses an order for one reason: a typed one replaces the one that he has chosen", async ({ service }) => {
  const { ann, ben } = await couple(service);
  await service.call("booking", { buyer: ann.uid, companion: ben.uid });
  const [hers, his] = [await openOrder(ann), await openOrder(ben)];
  await his.getByRole("button", { name: "拒绝" }).tap();
  await his.getByRole("button", { name: "确认" }).tap();
  await expect(his.getByText("请选择取消邀约原因")).toBeVisible();
  await his.getByRole("button", { name: "身体不适无法接单" }).tap();
  await his.getByPlaceholder("其他原因").fill("嗓子哑了");
  await expect(his.getByRole("button", { pressed: true })).toHaveCount(0);
  await his.getByRole("button", { name: "确认" }).tap();
  await seen(hers, "已拒绝");
  await goBack(hers);
  await seen(hers, "已退款");
});

test("an order by the unit is paid on a page of its own, and a payment that comes too late goes into the balance", {
  tag: "@plain",
}, async ({ service }) => {
  const ann = await service.person({ money: 10_000 });
  const old = 110190063; // a companion who is not paid in gifts
  const page = await ann.open("/?gallery");
  await page.evaluate((uid) => void gallery.getManager("order").openOrderScreen({ uid }), old);
  await page.getByRole("button", { name: "立即邀约" }).tap();
  const app = await openPayApp(page, /^支付\d+元$/);
  await app.getByRole("button", { name: "确认付款" }).waitFor();
  await service.call("clock", { shift: 2 * 86_400_000 });
  await answerPayApp(app);
  await expect(page.getByText(/款项已存入你的余额/)).toBeVisible();
  expect((await service.call("audit", { uids: [ann.uid] })).held).toBe(0);
});

test("a user who has too little money for an order reads so, and is led to the page where he adds some", async ({ service }) => {
  const { ben } = await couple(service);
  const ann = await service.person({ money: 1000 });
  const page = await ann.open("/?gallery");
  await page.evaluate((uid) => void gallery.getManager("order").openOrderScreen({ uid }), ben.uid);
  await page.getByRole("button", { name: "赠送数量" }).tap();
  await page.getByRole("button", { name: "2个" }).tap();
  await page.getByRole("button", { name: "立即邀约" }).tap();
  await page.getByRole("button", { name: "账户余额(10.00元) 去充值" }).tap();
  await expect(page.getByRole("heading", { name: "余额充值" })).toBeVisible();
});

test("a finger that goes on tapping a companion's skill orders and pays nothing", async ({ service }) => {
  const { ann, ben, uids } = await couple(service);
  const page = await ann.open("/?gallery");
  const skill = { uid: ben.uid, pid: 2, fromUid: ann.uid, id: "" } as const;
  await page.evaluate((skill) => void gallery.getManager("personaldata").openSkillScreen(skill), skill);
  const invite = page.getByRole("button", { name: "邀约", exact: true }).last();
  await invite.waitFor();
  const finger = await fingerOn(page);
  const { x, y } = (await invite.boundingBox()) ?? { x: 0, y: 0 };
  await finger.tapOn(x + 90, y + 27, 16, 300);
  await expect(page.getByRole("button", { name: "立即邀约" })).toBeVisible();
  expect(await service.call("audit", { uids })).toEqual({ total: 10_000, held: 0 });
});
