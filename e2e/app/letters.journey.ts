/*
 * Measures the layout in small windows and with large texts. `fits` sets a window and a text size
 * and asks `lost`, which runs inside the page, for parts that nobody could reach; the first test
 * does this for the home page, each type of room and several screens. The other tests measure
 * single places where texts, seats or floating windows compete for room. Positions are polled,
 * because the layout may still be moving.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "../journey";
import { openRoomSeated } from "../room/openRoomSeated";
import { textsAloneAt130 } from "../textsAloneAt130";

/** Lists bottom bars and buttons that are outside the window and cannot be scrolled into it. */
function lost(): string[] {
  // Pages lie in a stack and the last one shown is on top. Without one the result is an empty
  // list, which looks like success, so callers first wait for something visible.
  const page = [...document.querySelectorAll('[data-kind][data-place="shown"]')].at(-1);
  const isLost = (part: HTMLElement) => {
    if (!part.checkVisibility({ visibilityProperty: true }) || part.closest("[inert]")) return false;
    const scrolls = { x: false, y: false };
    // One scrolling ancestor in a direction is enough to reach a part in that direction. A bottom
    // bar and what is in it get no such excuse vertically, because they have to be in view without
    // scrolling.
    for (let at = part.parentElement; at; at = at.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(at);
      scrolls.x ||= /auto|scroll/.test(overflowX);
      scrolls.y ||= /auto|scroll/.test(overflowY) && !part.closest("[data-foot]");
    }
    const { left, top, right, bottom } = part.getBoundingClientRect();
    // One pixel of tolerance allows for rounding: in a window 320 wide, a right edge at 321 is
    // accepted and one at 321.5 is lost.
    return (!scrolls.x && (left < -1 || right > innerWidth + 1)) || (!scrolls.y && (top < -1 || bottom > innerHeight + 1));
  };
  const parts = page?.querySelectorAll<HTMLElement>("button, [data-foot]") ?? [];
  // Gives names instead of elements, since the result must be serialized, and a failed check then
  // tells which button is lost.
  return [...parts].filter(isLost).map((part) => part.ariaLabel || part.textContent || part.tagName);
}

const screens = [
  ["/gifts", { scene: "private", target: 1 }],
  ["/rank", { type: "vip" }],
  ["/categoryinterest", {}],
  ["/prizes", { title: "恭喜获得", gifts: Array(7).fill({ num: 1, type: "gift", name: "玫瑰", image: "", off: 0, period: 0 }) }],
] as const;
/** For each type of room, a text that shows that it has loaded. */
const rooms = { "": "8号麦", under: "准备阶段", guess: "你画我猜", juben: "剧情简介" };
/**
 * Width, height and text size in percent. With a usual root size of 16 pixels, 200 means 32.
 */
const windows = [
  [390, 844, 200],
  [320, 568, 130],
  [844, 390, 100],
  [320, 480, 200],
  [844, 390, 200],
  [320, 480, 100],
] as const;

/** Checks the page in small windows, upright and on their side, with small and large text. */
async function fits(page: Page, name: string) {
  // The last window, 320×480 at 100 %, stays set afterwards, so the next screen opens in it.
  for (const [width, height, letters] of windows) {
    await page.evaluate((size) => void (document.documentElement.style.fontSize = `${size}%`), letters);
    await page.setViewportSize({ width, height });
    await expect.poll(() => page.evaluate(lost), `${name} at ${width}×${height}, ${letters} %`).toEqual([]);
  }
}

test("no bar and no button leaves the window, however small it is and however large the text", async ({ service }) => {
  const host = await service.person({ name: "阿柚", money: 5000 });
  const page = await host.open("/?gallery");
  await expect(page.getByRole("tablist").last()).toBeVisible();
  await fits(page, "Home");
  for (const [type, sign] of Object.entries(rooms)) {
    const owner = await service.person({ name: "北岛听风" });
    // Each room has its own new owner, while the host who owns the page visits one after the
    // other. The type "juben" needs a further property here.
    const { rid } = await service.call("room", { owner: owner.uid, type, ...(type === "juben" && { property: "game" }) });
    await page.evaluate((rid) => void gallery.getManager("room").openChatRoomScreenShow(rid), rid);
    await expect(page.getByText(sign).last()).toBeVisible();
    await fits(page, `A room ${type}`);
    if (type === "juben") continue;
    await expect(page.getByRole("button", { name: "晚风歌会" }).last()).toBeVisible();
    // A trial does all checks of a click, including whether something covers the button, but does
    // not click.
    await page.getByRole("button", { name: "8号麦" }).last().click({ trial: true }); // the banner covers no seat
  }
  for (const [name, args] of screens) {
    await page.evaluate(([name, args]) => void gallery.stack.push(name as "/rank", args as never), [name, args] as const);
    await expect(page.locator("[data-kind][data-place=shown]").last().getByRole("button").last()).toBeVisible();
    await fits(page, name);
  }
});

test("a room's small window covers no button, and the keyboard does not cover the next step of a login", async ({ service }) => {
  const { guest, page } = await openRoomSeated(service, "?gallery");
  await service.call("put", { uid: guest.uid, cid: 58 });
  await page.evaluate(() => void gallery.stack.push("/vip", { initialTab: 0 }));
  await expect(page.getByRole("button", { name: "回到小屋" })).toBeVisible();
  // A missing button gives NaN, for which each comparison is false, so the poll goes on until both
  // are there.
  const top = async (name: string) => (await page.getByRole("button", { name }).boundingBox())?.y ?? Number.NaN;
  // Compares upper edges: with the small window's button at 100, the other must begin below 146.
  await expect.poll(async () => (await top("去使用")) - (await top("回到小屋"))).toBeGreaterThan(46);

  // Leaves 407 pixels of height, as if a keyboard took 260 of 667, because the test browser shows
  // no keyboard of its own.
  await page.setViewportSize({ width: 375, height: 667 - 260 });
  await page.evaluate(() => void gallery.stack.push("/login", { title: "", type: "bind" }));
  await expect(page.getByRole("button", { name: "下一步" })).toBeInViewport({ ratio: 1 });
});

test("on a small phone a user's card in a room shows his whole name beside his title", async ({ service }) => {
  const host = await service.person({ name: "阿柚" });
  const noble = await service.person({ name: "今天也要早睡早起", title: 5, sex: 1, birthday: "1999-01-01" });
  const { rid } = await service.call("room", { owner: host.uid });
  for (const act of ["enter", "sit"] as const) await service.call("member", { rid, uid: noble.uid, act });
  const guest = await service.person({ name: "阿哲" });
  const page = await guest.open(`/room/${rid}`, { viewport: { width: 320, height: 568 } });
  await page.getByRole("button", { name: "1号麦 今天也要早睡早起" }).click();
  const name = page.getByRole("heading", { name: "今天也要早睡早起" });
  await expect(name.locator("..")).toContainText("皇帝");
  // A text that is cut off is wider inside than its box. A difference of 0 means that the whole
  // name fits.
  await expect.poll(() => name.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0);
});

test("on a phone that enlarges texts alone, a name at a seat is whole and does not cover the seat below", async ({ service }) => {
  const guest = await service.person({ name: "今天也要早睡早起" });
  for (const type of ["", "under"]) {
    const host = await service.person();
    const { rid } = await service.call("room", { owner: host.uid, type });
    for (const act of ["enter", "sit"] as const) await service.call("member", { rid, uid: guest.uid, act });
    const page = await host.open(`/room/${rid}`);
    await page.addStyleTag(textsAloneAt130);
    const name = page.getByRole("button", { name: /号麦 今天也要早睡早起/ }).getByText("今天也要早睡早起");
    // Less than 2 rather than 0, as both heights are rounded to whole pixels.
    await expect.poll(() => name.evaluate((text) => text.scrollHeight - text.clientHeight)).toBeLessThan(2);
    // Without the seat this gives 0, which lies above the name's end, so a missing seat cannot
    // pass.
    const below = async () => (await page.getByRole("button", { name: "5号麦" }).boundingBox())?.y ?? 0;
    const end = async () => name.evaluate((text) => text.getBoundingClientRect().bottom);
    await expect.poll(async () => (await below()) - (await end()), type).toBeGreaterThan(0);
  }
});
