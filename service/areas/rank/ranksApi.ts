import { hideableRankings, type LoveEntry, type LuckEntry, type SweetEntry } from "../../../wire/ranks";
import { publicApi, ReplyWithExtras } from "../../server/api";
import type { Account } from "../../world/accounts";
import { avatarFrameOf } from "../bag/bags";
import { giftCatalog } from "../bag/giftCatalog";
import { recentLuckyOnes } from "../gift/luckyOnes";
import { allRoomsKey, newestTips, pairsOf } from "../room/tips";
import { isHiddenFromRanking } from "../room/unranked";
import { publicRoomOf, rankedAccountFinder } from "./ranked";
import { nobles } from "./rankedPeopleApi";

const maxRows = 100;
const seconds = (ms: number) => Math.floor(ms / 1000);
const giver = ({ icon, name, vip, title }: Account) => ({ uicon: icon, uname: name, uvip: vip, utitle: title });
const taker = ({ icon, name, vip }: Account) => ({ toicon: icon, toname: name, tovip: vip });

/** The latest gifts. A single gift is shown by its picture, several by their value. */
function love(viewer: Account | undefined): LoveEntry[] {
  const find = rankedAccountFinder("all", viewer);
  return newestTips().flatMap(({ from, to, gift, number, money, at, rid }) => {
    const [one, other] = [find(from), find(to)];
    if (!one || !other) return [];
    return { ...giver(one), ...taker(other), gifid: number === 1 ? gift : 0, money, ...publicRoomOf(rid), dateline: seconds(at) };
  });
}

function lucky(viewer: Account | undefined): LuckEntry[] {
  const find = rankedAccountFinder("lucky", viewer);
  return recentLuckyOnes().flatMap(({ uid, rid, from, opened, gift, number, at }) => {
    const who = find(uid);
    const prize = { cname: giftCatalog.get(gift)?.name ?? "", cnum: number, cimage: `static/gift/${gift}.png` };
    return who ? { uid, ...giver(who), ...publicRoomOf(rid), dateline: seconds(at), type: from, open_num: opened, ...prize } : [];
  });
}

function framePath(who: Account) {
  const frame = avatarFrameOf(who);
  return frame && `static/head/${frame}.png`;
}

function sweet(viewer: Account | undefined): SweetEntry[] {
  const find = rankedAccountFinder("sweet", viewer);
  const rows: SweetEntry[] = [];
  for (const { from: uid, to: toid, total: money } of pairsOf(allRoomsKey)) {
    const [one, other] = [find(uid), find(toid)];
    if (!one || !other) continue;
    rows.push({ uid, ...giver(one), uheader: framePath(one), toid, ...taker(other), toheader: framePath(other), money });
    if (rows.length === maxRows) break;
  }
  return rows;
}

const rankings = { all: love, lucky, sweet };

publicApi(
  "room/topvip",
  ({ me, form: { tp } }) =>
    new ReplyWithExtras(rankings[tp](me), { hideRank: !!me && isHiddenFromRanking(hideableRankings[tp], me.uid) }),
);

publicApi("room/toponevip", ({ me }) => {
  const [[tip], [noble], [pair]] = [love(me), nobles(me), sweet(me)];
  return {
    zajzuicon: tip?.uicon ?? "",
    zajztoicon: tip?.toicon ?? "",
    gzicon: noble?.icon ?? "",
    gztitle: noble?.title ?? 0,
    tmshuicon: pair?.uicon ?? "",
    tmshtoicon: pair?.toicon ?? "",
  };
});
