/*
 * Tests buying and using things in the mall and the bag, from the user's taps to the balance or
 * the number of items left at the service. Most state is prepared with `service.call`, and the
 * last three tests open the bag directly through the page's `gallery` object. What a page shows is
 * awaited first, so that the service is asked for its final numbers only when the purchase or use
 * is done.
 */
import { expect, type Person, type Service, test } from "../journey";
import { answerPayApp, openPayApp } from "../pay/payApp";

/**
 * Amounts here are hundredths of a coin, so 30,800 stands for 308币. Gives undefined if the person
 * is not listed.
 */
const moneyOf = async (service: Service, { uid }: Person) =>
  (await service.call("people", {})).find((one) => one.uid === uid)?.money;

test("a user pays on one page of the mall, and gets what he has bought while he looks at another", async ({ service }) => {
  const ann = await service.person({ name: "安安" });
  const page = await ann.open("/");
  await page.getByRole("tab", { name: "我的" }).tap();
  await page.getByRole("button", { name: "商城" }).tap();
  await expect(page.getByText("空空如也")).toBeVisible();
  await page.getByRole("tab", { name: "商城" }).tap();
  await page.getByRole("button", { name: "铜钥匙" }).tap();
  await page.getByRole("button", { name: "增加" }).tap();
  await page.getByRole("button", { name: "购买" }).tap();
  const app = await openPayApp(page, "支付宝");
  await expect(app.getByText("12.00")).toBeVisible();
  // Leaves the mall's page while the payment is still open. The tab may be hidden behind the
  // payment then, so it is clicked from within the page, which needs neither visibility nor a free
  // spot to tap.
  await page.getByRole("tab", { name: "背包", includeHidden: true }).evaluate((tab) => (tab as HTMLElement).click());
  await answerPayApp(app);
  // Expects the message exactly once, although the user has changed pages in between.
  await expect(page.getByText("恭喜您成功购买铜钥匙×2个,进背包可查看")).toHaveCount(1);
  await expect(page.getByRole("button", { name: "铜钥匙" }).first()).toContainText("2");
});

test("a user buys a title, which everybody sees at once, and a coupon makes it cheaper", { tag: "@plain" }, async ({
  service,
}) => {
  const [host, ann] = [await service.person({ name: "阿柚" }), await service.person({ name: "安安", money: 40_000 })];
  await service.call("put", { uid: ann.uid, cid: 58 });
  const { rid } = await service.call("room", { owner: host.uid, seats: 8 });
  await service.call("member", { rid, uid: ann.uid, act: "enter" });
  await service.call("member", { rid, uid: ann.uid, act: "sit", position: 2 });
  const [his, hers] = [await host.open(`/room/${rid}`), await ann.open(`/room/${rid}?gallery`)];
  // Waits for the room, which would otherwise open over the mall.
  await expect(hers.getByRole("button", { name: "8号麦" })).toBeVisible();
  // `void` drops what `show` returns, so that `evaluate` neither waits for it nor has to send it
  // back.
  await hers.evaluate(() => void gallery.getManager("vip").show({ initialTab: 2 }));
  const earl = hers.getByRole("button", { name: "伯爵" });
  await expect(earl).toContainText("308币");
  await earl.tap();
  await hers.getByRole("button", { name: "立即开通" }).tap();
  await expect(hers.getByText("恭喜您成功开通爵位伯爵")).toBeVisible();
  await expect(hers.getByRole("button", { name: "立即续费伯爵1个月" })).toBeVisible();
  // The full 308 coins are taken from the balance, which leaves 9,200, or 92 coins.
  expect(await moneyOf(service, ann)).toBe(40_000 - 30_800);
  // The host's page has not been reloaded, so the title must have reached it by itself.
  await expect(his.locator('img[src*="title_2"]')).toBeVisible();
  await expect.poll(() => hers.evaluate(() => gallery.Session.title)).toBe(2);
  await expect(hers.getByRole("button", { name: "1个月 196币" })).toBeVisible();
  // The 92 coins left do not cover 196, so this tap leads to a choice of payment instead of a
  // finished purchase.
  await hers.getByRole("button", { name: "立即续费伯爵1个月" }).tap();
  await expect(hers.getByText("选择支付方式 196.00元")).toBeVisible();
});

test("a user opens boxes in his bag, with keys that cost what the dialog says", async ({ service }) => {
  const ann = await service.person({ name: "安安", money: 20_000 });
  await service.call("put", { uid: ann.uid, cid: 4, number: 3 });
  // One key for three boxes: two are missing, at 66 coins each, which makes the 132 in the dialog.
  await service.call("put", { uid: ann.uid, cid: 7 });
  const page = await ann.open("/?gallery");
  await page.evaluate(() => void gallery.getManager("vip").show());
  await page.getByRole("button", { name: "金箱子" }).tap();
  await page.getByRole("button", { name: "连开3个" }).tap();
  await expect(page.getByText("购买2把金钥匙才能开启，确定要购买？ 共132币")).toBeVisible();
  // The double click checks that a second confirmation does not buy again: exactly 13,200 may be
  // gone afterwards.
  await page.getByRole("button", { name: "确定" }).dblclick();
  await expect(page.getByRole("dialog")).toHaveCount(0);
  await expect(page.getByRole("button", { name: "金箱子" })).toHaveCount(0);
  expect(await moneyOf(service, ann)).toBe(20_000 - 13_200);
});

test("a hasty second tap uses nothing up, however soon the first one is done", async ({ service }) => {
  const ann = await service.person({ name: "安安" });
  await service.call("put", { uid: ann.uid, cid: 41, number: 9 });
  // Reads the first entry of the bag, which is enough because this test puts in nothing else.
  const left = async () => (await service.call("bag", { uid: ann.uid }))[0]?.num;
  const page = await ann.open("/?gallery");
  await page.evaluate(() => void gallery.getManager("vip").show());
  const use = page.getByRole("button", { name: "使用", exact: true });
  await use.waitFor();
  await expect(page.locator("[aria-busy=true]")).toHaveCount(0); // a page that opens by itself ignores taps at first
  // Builds both taps by hand, since the second must be created before the first is handled but
  // delivered much later. It is kept on the button as `tapAgain` until then.
  await use.evaluate((button) => {
    const { x: clientX, y: clientY } = button.getBoundingClientRect();
    const tap = () =>
      new PointerEvent("click", { bubbles: true, cancelable: true, detail: 1, pointerType: "touch", clientX, clientY });
    const second = tap(); // created now, because an event's timestamp is the time of its creation
    button.dispatchEvent(tap());
    Object.assign(button, { tapAgain: () => button.dispatchEvent(second) });
  });
  await expect.poll(left).toBe(8);
  // The button must be idle again before the old tap arrives, or its busy state alone could
  // swallow the tap and the test would prove nothing about timing.
  await expect(use).not.toHaveAttribute("aria-busy", "true");
  await use.evaluate((button) => (button as unknown as { tapAgain(): void }).tapAgain());
  // Raises the number to two, so the results differ: 8 - 2 = 6, but 5 if the hasty tap had counted
  // as well.
  await page.getByRole("button", { name: "增加" }).first().tap();
  await use.tap();
  await expect.poll(left).toBe(6); // the first tap used one, and the last tap two
});

test("an item whose use got no response is used once", { tag: "@plain" }, async ({ service, plain }) => {
  const ann = await service.person({ name: "安安" });
  await service.call("put", { uid: ann.uid, cid: 41, number: 9 });
  const left = async () => (await service.call("bag", { uid: ann.uid }))[0]?.num;
  const page = await ann.open("/?gallery");
  await page.evaluate(() => void gallery.getManager("vip").show());
  // The number of cuts differs by project, but in both the first tap ends in the error message
  // below.
  await service.call("fault", { path: "account/use", answer: "cut", times: plain ? 1 : 2 });
  const use = page.getByRole("button", { name: "使用", exact: true });
  await use.tap();
  await expect(page.getByText("服务器连接失败")).toBeVisible();
  await use.tap();
  // In the plain project the user is warned that the first try may have worked, and cancels. In
  // the others the second tap succeeds without using another item.
  if (plain) {
    await expect(page.getByText("可能已经成功")).toBeVisible();
    await page.getByRole("button", { name: "取消" }).tap();
  } else await expect(page.getByText("经验卡已生效")).toBeVisible();
  // Nine became eight on both ways, so the use without a response did count, and just once.
  expect(await left()).toBe(8);
});
