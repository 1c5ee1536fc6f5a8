/*
 * Pushes rewards, prizes and messages to open pages and checks how they are announced without
 * getting in the way. Pushes travel over a websocket, so tests that need one open their pages with
 * `openWired` and only then call the service. What shows briefly is caught inside the page:
 * `tapNext` or a loop over frames is started before the push and awaited after it. Balances and
 * bags are read from the service to confirm what the page says.
 */
import type { Locator, Page } from "@playwright/test";
import { expect, type Person, test } from "../journey";

const rose = 1001;

/** Opens a page and waits for its websocket, without which nothing can be pushed. */
async function openWired(who: Person, path: string) {
  const page = await who.open(path);
  await expect.poll(() => who.service.call("isWired", { uid: who.uid })).toBe(true);
  return page;
}

/** Taps an element as soon as it appears. On a busy machine it would be gone before Playwright taps. */
const tapNext = (page: Page, selector: string, text = "", timeout = 60_000) =>
  page.waitForFunction(
    ([selector, text]) => {
      // An empty text is part of every text, so by default the first element that fits the
      // selector is tapped. The click happens in the same step as the search, which leaves the
      // element no time to vanish.
      const next = [...document.querySelectorAll<HTMLElement>(selector)].find((at) => at.textContent?.includes(text));
      next?.click();
      return !!next;
    },
    [selector, text] as const,
    { polling: 50, timeout },
  );

test("a user who is given things in a room finds them behind a button, which leads to his bag", async ({ service }) => {
  const [host, ann] = [await service.person(), await service.person()];
  const { rid } = await service.call("room", { owner: host.uid, seats: 8 });
  const page = await openWired(ann, `/room/${rid}`);
  await service.call("reward", { uid: ann.uid, things: [[rose, 3], [51, 1]] }); // biome-ignore format: a pair each
  await service.call("award", { uid: ann.uid, gifts: [[7, 1]], from: "boxes" }); // announced in the room's chat
  const waiting = page.getByRole("button", { name: "查看奖励" });
  // 3 roses and 1 coupon make ×4. The award from the boxes is not counted here.
  await expect(waiting).toHaveText("×4");
  await waiting.click();
  const prizes = page.getByRole("dialog").filter({ hasText: "恭喜获得" });
  // A list of patterns also fixes the number of items, so a third entry would fail. Each begins
  // with its count, and the coupon ends with its date of expiry.
  await expect(prizes.getByRole("listitem")).toHaveText([/^3玫瑰$/, /^5元奶茶券\d{4}\/\d\d\/\d\d失效$/]);
  await prizes.getByRole("button", { name: "查看背包" }).click();
  const bag = page.getByRole("tab", { name: "背包" });
  await expect(bag).toHaveAttribute("aria-selected", "true");
  await expect(page.getByRole("button", { name: /^火箭/ })).toBeAttached(); // the page of the next tab loads later
  // Lets 30 frames pass after the next tab has loaded, so that a late jump to that tab would show
  // in the check below.
  await page.evaluate(async () => {
    for (let frames = 0; frames < 30; frames++) await new Promise(requestAnimationFrame);
  });
  await expect(bag).toHaveAttribute("aria-selected", "true");
  // The rewards have been looked at, so the button must not stay.
  await expect(waiting).toHaveCount(0);
});

test("a reward for a gift in a chat does not cover the gift's animation", async ({ service }) => {
  const [ann, ben] = [await service.person({ money: 200_000 }), await service.person()];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  const page = await openWired(ann, `/userChat/private/${ben.uid}/x`);
  await page.getByRole("button", { name: "礼物", exact: true }).click();
  const sheet = page.getByRole("dialog");
  await sheet.getByRole("button", { name: /^火箭/ }).click();
  // Starts watching before the gift is sent and is awaited only afterwards. It looks at every
  // frame, because an overlap could be too short for an ordinary check, and it ends once both the
  // gift and the card have been seen.
  const seen = page.evaluate(async () => {
    const seen = { gift: false, card: false, both: false };
    while (!seen.gift || !seen.card) {
      await new Promise(requestAnimationFrame);
      const gift = !!document.querySelector("[data-gift]");
      const card = document.querySelector("[data-kind=dialog][data-place=shown]");
      seen.gift ||= gift;
      seen.card ||= !!card;
      seen.both ||= gift && !!card;
      // On a busy machine the reward's card may appear before the gift.
      if (!seen.gift) card?.querySelector<HTMLElement>("[aria-label=关闭]")?.click();
    }
    return seen;
  });
  await sheet.getByRole("button", { name: "赠送" }).click();
  expect(await seen).toEqual({ gift: true, card: true, both: false });
});

test("a prize flies over a page that stays usable, and one made of pieces interrupts it until a tap", async ({ service }) => {
  const ann = await service.person();
  const page = await openWired(ann, "/");
  await service.call("award", { uid: ann.uid, gifts: [[7, 99]], from: "boxes" });
  const bear = page.getByRole("img", { name: "小熊" });
  await expect(bear).toBeVisible();
  // Playwright clicks only where the element itself would receive the click. This step therefore
  // fails if the flying prize covers the page.
  await page.getByRole("tab").last().click();
  await expect(page.getByRole("tab").last()).toHaveAttribute("aria-selected", "true");
  await expect(bear).toBeVisible();
  // Tries again, because the first prize does not shine if its picture loads too late.
  await expect(async () => {
    // The wait begins before the award is sent. Its 10 seconds are shorter than the usual minute,
    // so that a missed prize leads to another try sooner.
    const shining = tapNext(page, "[alt=城堡]", "", 10_000);
    await service.call("award", { uid: ann.uid, gifts: [[17, 1]], from: "pieces" });
    await shining;
  }).toPass();
  // The first prize must still be there after the tap on the one that interrupted it.
  await expect(bear).toBeVisible();
  await service.call("endLogin", { uid: ann.uid });
  await expect(bear).toHaveCount(0);
});

test("a user who comes back after weeks gets a gift pack, once", async ({ service }) => {
  const ann = await service.person();
  const before = await openWired(ann, "/");
  await before.close();
  // The service must have noticed that she left before its clock moves on. Otherwise the weeks
  // would pass while she is still connected.
  await expect.poll(() => service.call("isWired", { uid: ann.uid })).toBe(false);
  // 16 days in milliseconds.
  await service.call("clock", { shift: 16 * 86_400_000 });
  const page = await ann.open("/");
  const pack = page.getByRole("dialog").filter({ hasText: "老用户回馈大礼包" });
  await expect(pack).toContainText("恭喜你,3张优惠券已放入背包");
  await pack.getByRole("button", { name: "关闭" }).click();
  expect(await service.call("bag", { uid: ann.uid })).toHaveLength(3);
  await openWired(ann, "/").then((again) => expect(again.getByText("老用户回馈大礼包")).toHaveCount(0));
  // The second visit must add nothing: a pack given again would make 6 coupons, even if the page
  // did not show it.
  expect(await service.call("bag", { uid: ann.uid })).toHaveLength(3);
});

test("a new message alerts its reader on any page but a chat, and a tap on an alert opens what it is about", async ({
  service,
}) => {
  const [ann, ben, host] = [
    await service.person(),
    await service.person({ name: "小北" }),
    await service.person({ name: "主播", sex: 1 }),
  ];
  await service.call("relation", { uid: ann.uid, act: "befriend", to: ben.uid });
  await service.call("relation", { uid: ann.uid, act: "follow", to: host.uid });
  const { rid } = await service.call("room", { owner: host.uid });
  const page = await openWired(ann, "/");
  // Waiting for the alert begins before the message is sent, because it may be gone again soon.
  const called = tapNext(page, "[role=alert] button", "你有一个新的消息，请注意查看");
  await service.call("message", { from: ben.uid, to: ann.uid, content: { content: "在吗" } });
  await called;
  await expect(page.getByText("在吗")).toBeVisible();
  await service.call("message", { from: ben.uid, to: ann.uid, content: { content: "在的" } });
  await expect(page.getByText("在的")).toBeVisible();
  // The tap has led to the chat with the sender, so the second message appears there and needs no
  // alert.
  await expect(page.getByRole("alert")).toHaveCount(0);

  // An alert about a room comes up even though a chat is open. It is sent because she follows the
  // host, and it says 他 for his sex, 1.
  const invited = tapNext(page, "[role=alert] button", "【主播】开房了，去踩他");
  await service.call("member", { rid, uid: host.uid, act: "enter" });
  await invited;
  // The pattern has no end mark, so anything after the room's number is accepted.
  await expect(page).toHaveURL(new RegExp(`/room/${rid}`));
});

test("an alert in a room covers no menu, and stands at the top edge of a full-screen picture", async ({ service }) => {
  const [ann, ben] = [await service.person(), await service.person({ name: "小北" })];
  const { rid } = await service.call("room", { owner: ann.uid });
  const page = await openWired(ann, `/room/${rid}?gallery`);
  const alert = page.getByRole("alert").getByRole("button");
  const write = () => service.call("message", { from: ben.uid, to: ann.uid, content: { content: "在吗" } });
  // `toJSON` turns the box into a plain object, which can be passed from the page to the test.
  const boxOf = (part: Locator): Promise<DOMRect> => part.evaluate((element) => element.getBoundingClientRect().toJSON());

  await page.getByRole("button", { name: "房间操作" }).tap();
  const menu = page.getByRole("dialog");
  await expect(menu.getByText("修改资料")).toBeVisible();
  await write();
  const [over, under] = await Promise.all([boxOf(alert), boxOf(menu)]);
  // Coordinates grow downwards, so the alert lies wholly above the menu if its bottom is not below
  // the menu's top.
  expect(over.bottom).toBeLessThanOrEqual(under.top);

  await menu.getByText("取消").tap();
  // The first alert has to be gone, or its box could be measured below in place of the second
  // one's.
  await expect(alert).toHaveCount(0);
  const source = [{ type: "image" as const, path: "face/f1.webp" }];
  await page.evaluate((source) => void gallery.stack.push("/imageView", { source, index: 0 }), source);
  // The viewer must be in place before the message arrives, since the place of the alert depends
  // on what is shown.
  await expect(page.locator("[data-kind=viewer][data-place=shown]")).toBeVisible();
  await write();
  await expect(boxOf(alert).then(({ bottom }) => bottom)).resolves.toBeLessThan(60);
});
