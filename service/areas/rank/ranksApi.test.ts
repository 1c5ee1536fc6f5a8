import { expect, test, vi } from "vitest";
import { hideableRankings } from "../../../wire/ranks";
import { createTestUser } from "../../server/testClient";
import { now, shiftClock } from "../../world/clock";
import { activateWearable, avatarFrameOf, putInBag } from "../bag/bags";
import { type GiftItem, giftCatalog } from "../bag/giftCatalog";
import { payFromPurse } from "../pay/purse";
import { quotePurchase } from "../pay/sales";
import { giftWorthGiven, noteTip, weeklyTipRanking } from "../room/tips";
import "../gift/roomGifts";
import { noteStar, starGifts, starRanking, starWeek } from "../gift/stars";
import { seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { enterRoom } from "../room/visits";
import "./ranksApi";
import "./rankedPeopleApi";
import "../room/rankingsApi";
import "./starPrizes";
import "./weekStarApi";

const [ann, host, viewer] = [
  createTestUser({ name: "安安", money: 1_000_000, title: 2 }),
  createTestUser({ name: "阿柚" }),
  createTestUser({ name: "阿哲" }),
];
const room = rooms.create(host.me, { name: "小屋" });
const { rid } = room.config;
enterRoom(room, ann.me);
const [star] = starGifts(starWeek());
const form = (fields: object) => new URLSearchParams({ ...fields });

test("a star gift in a room appears in each ranking, and users who hide are shown only to themselves", async () => {
  const love = async (who: typeof ann) => (await who.ask("room/topvip?tp=all&version=1")).data;
  const sweet = async (who: typeof ann) => (await who.ask("room/topvip?tp=sweet&version=1")).data;
  payFromPurse(ann.me, quotePurchase("package", ann.me, { rid, uids: `${host.me.uid}`, giftId: star, giftNum: 1 }));
  const money = giftCatalog.get(star)?.price;
  expect(await love(viewer)).toMatchObject([{ uname: "安安", toname: "阿柚", gifid: star, money, rid, rname: "小屋" }]);
  expect(await sweet(viewer)).toMatchObject([{ uid: ann.me.uid, toid: host.me.uid, money }]);
  expect(await host.ask("rank/weekstar/?tp=0")).toMatchObject({
    data: { currWeekData: { g1data: [{ name: "阿柚", gnum: 1 }], g2data: [] }, currWeekUser: { hasData: true, g1Order: 1 } },
  });
  expect(await host.ask("rank/weekstar/?tp=1")).toMatchObject({
    data: { currWeekData: { g1data: [{ name: "安安", gnum: 1 }] }, currWeekUser: { hasData: false } },
  });

  const hide = (who: typeof ann) => who.ask("room/topset", form({ rid: hideableRankings.sweet, hide: 1, ver: 1 }));
  expect(await hide(viewer)).toMatchObject({ success: false });
  expect(await hide(ann)).toMatchObject({ success: true });
  expect([await sweet(viewer), await sweet(host)]).toEqual([[], []]);
  expect([await sweet(ann), await love(viewer)]).toMatchObject([[{ money }], [{ money }]]);
});

test("a star gift counts from Wednesday to Tuesday in Beijing", () => {
  const [tuesday, wednesday] = [Date.parse("2026-12-22T23:59:59+08:00"), Date.parse("2026-12-23T00:00:00+08:00")];
  vi.useFakeTimers({ toFake: ["Date"], now: wednesday }); // older weeks are deleted
  const week = starWeek(wednesday);
  const [gift] = starGifts(week);
  noteStar(1, 2, gift, 5, tuesday);
  noteStar(1, 2, gift, 7, wednesday);
  expect(starWeek(tuesday)).toBe(week - 1);
  expect(starRanking(week, gift, "to")).toContainEqual({ uid: 2, number: 7 });
  vi.useRealTimers();
});

test("a gift of last week counts for the total, but not for this week", () => {
  const [from, to] = [createTestUser().me.uid, createTestUser().me.uid];
  const rose = giftCatalog.get(1) as GiftItem;
  noteTip(room, from, to, rose, 2, now() - 7 * 86_400_000);
  expect([giftWorthGiven(from, to), weeklyTipRanking(rid, "from").some(({ uid }) => uid === from)]).toEqual([
    2 * rose.price,
    false,
  ]);
});

test("a week's winners wear their frame for the next week, unless they have chosen another one", () => {
  const [first, second, proud] = [createTestUser().me, createTestUser().me, createTestUser().me];
  putInBag(proud.uid, 62);
  activateWearable(proud.uid, 62, 1);
  enterRoom(room, first);
  joinMic(room, first, -1);
  const [gift] = starGifts(starWeek());
  noteStar(first.uid, second.uid, gift, 900);
  noteStar(second.uid, proud.uid, gift, 800);
  const seen = () => [seatOf(room, first.uid)?.frame, avatarFrameOf(second), avatarFrameOf(proud)];
  expect(seen()).toEqual(["", "", "header_62"]);
  const days = 86_400_000;
  vi.useFakeTimers({ now: Date.now() });
  shiftClock(7 * days);
  vi.advanceTimersByTime(1);
  expect(seen()).toEqual(["header_63", "header_63", "header_62"]);
  shiftClock(7 * days);
  vi.advanceTimersByTime(1);
  expect(seen()).toEqual(["", "", "header_62"]);
  vi.useRealTimers();
});
