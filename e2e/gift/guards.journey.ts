/*
 * Covers two ways to become a guard: from a sheet opened by code in the gallery, and from a seat
 * or the guard list in a room. In both, the service prepares people and money, the page buys, and
 * then the money and what other views show are compared. The second test keeps two pages open, so
 * that what one user does must also appear for the other.
 */
import { expect, type Service, test } from "../journey";

const moneyOf = async (service: Service, uid: number) => (await service.call("people", {})).find((one) => one.uid === uid)?.money;

test("a user becomes a friend's guard with a coupon, pays once, and the friend's page shows it", { tag: "@plain" }, async ({
  service,
}) => {
  const [ann, ben] = [await service.person({ name: "安安", money: 60_000 }), await service.person({ name: "小北" })];
  await service.call("put", { uid: ann.uid, cid: 56 });
  const page = await ann.open("/?gallery");
  // `void` drops the promise of the call. Otherwise `evaluate` would wait for it, and a sheet that
  // settles its promise on closing would block the test.
  const open = () =>
    page.evaluate((uid) => void gallery.getManager("main").openUserDefendBuyShowModalBottomSheet({ uid }), ben.uid);
  await open();
  // Matches just while the 小甜心 tab is open, because the title changes with the tab. The checks of
  // the other tab therefore use the plain dialog.
  const sheet = page.getByRole("dialog").filter({ hasText: "成为小北的小甜心" });
  await page.getByRole("tab", { name: "小萌新" }).click();
  await expect(page.getByRole("dialog")).toContainText("成为小北的小萌新");
  await expect(page.getByRole("dialog")).toContainText("52元/7天");
  await page.getByRole("tab", { name: "小甜心" }).click();
  await expect(sheet).toContainText("510元/7天520元/7天");
  await sheet.getByRole("button", { name: "立即开通" }).dblclick();
  await expect(page.getByText("开通成功")).toBeVisible();
  await expect(sheet).toBeHidden();
  // The coupon price of 510 yuan is 51000, and 60000 - 51000 = 9000. The double click has thus
  // paid once.
  expect(await moneyOf(service, ann.uid)).toBe(9000);

  await open();
  await expect(sheet.getByRole("button", { name: "续费小甜心" })).toBeVisible();
  // With the coupon spent, the reduced price must be gone from the renewal.
  await expect(sheet).not.toContainText("510");
  await page.evaluate((uid) => void gallery.getManager("personaldata").openImageScreen(uid), ben.uid);
  await page.getByRole("button", { name: /^1.*守护/ }).click();
  await expect(page.getByRole("article").filter({ hasText: "安安" })).toContainText("剩余7天");
});

test("a user buys, takes and renews a guard's seat beside a host, and the others in the room see whose it is", async ({
  service,
}) => {
  const [host, ann, ben] = [
    await service.person({ name: "主播" }),
    await service.person({ name: "安安", money: 20_000 }),
    await service.person({ name: "小北", money: 20_000 }),
  ];
  const { rid } = await service.call("room", { owner: host.uid, types: "radio-defend", seats: 5 });
  await service.call("member", { rid, uid: host.uid, act: "enter" });
  await service.call("member", { rid, uid: host.uid, act: "sit", position: 0 });
  const [page, other] = [await ann.open(`/room/${rid}`), await ben.open(`/room/${rid}`)];
  const seat = page.getByRole("button", { name: /^2号麦/ });

  // The same choice does different things: it opens the purchase while she is no guard, and takes
  // the seat once she is one.
  const choose = (guard: string) => page.getByRole("dialog").getByText(guard).click();
  await seat.click();
  await choose("白银守护位");
  const panel = page.getByRole("dialog").filter({ hasText: "主播守护" });
  await expect(panel.getByRole("tab", { name: "白银" })).toHaveAttribute("aria-selected", "true");
  await expect(panel).toContainText("52元/7天");
  await panel.getByRole("button", { name: "立即开通" }).click();
  await page.getByRole("button", { name: /账户余额/ }).click();
  await expect(panel).toBeHidden();
  await expect(other.getByText("「安安」成为了「主播」的白银守护", { exact: true })).toBeVisible();
  // 52 yuan are 5200, and 20000 - 5200 = 14800.
  expect(await moneyOf(service, ann.uid)).toBe(14_800);

  await seat.click();
  await choose("白银守护位");
  // Also makes sure that she sits before the next tap, which then offers a renewal instead of the
  // choice of seats.
  await expect(other.getByRole("button", { name: /^2号麦/ })).toContainText("安安");
  await seat.click();
  await page.getByRole("button", { name: "续费守护" }).click();
  await expect(panel.getByRole("button", { name: "续费守护" })).toBeVisible();

  await other.getByRole("button", { name: "人在线" }).click();
  await other.getByRole("tab", { name: "守护榜" }).click();
  await expect(other.getByRole("article").filter({ hasText: "安安" })).toBeVisible();
  await other.getByRole("button", { name: "开通守护" }).click();
  const his = other.getByRole("dialog").filter({ hasText: "主播守护" });
  // Opened from the list, the panel starts at 青铜, while the seat above led straight to 白银.
  await expect(his.getByRole("tab", { name: "青铜" })).toHaveAttribute("aria-selected", "true");
  await his.getByRole("button", { name: "立即开通" }).click();
  await other.getByRole("button", { name: /账户余额/ }).click();
  await expect(other.getByRole("article").filter({ hasText: "小北" })).toBeVisible(); // the new guard is in the list at once
});
