import { type CoupleEntry, hideableRankings, type NobleEntry, type PopularEntry } from "../../../wire/ranks";
import { publicApi, ReplyWithExtras } from "../../server/api";
import { stablePage } from "../../server/stablePage";
import { type Account, accounts } from "../../world/accounts";
import { cityOf } from "../../world/cityOf";
import { presence } from "../../world/presence";
import { popularityScoreOf } from "../gift/received";
import { guardsOf } from "../guard/guards";
import { fameApplicationOf } from "../pay/fame";
import { roomsOfType } from "../room/lists";
import { uidUnlessBlocked } from "../room/presenceOf";
import { giftWorthGiven } from "../room/tips";
import { isHiddenFromRanking } from "../room/unranked";
import { rankedAccountFinder } from "./ranked";

const size = 20;
const maxRows = 100;

function person(who: Account, viewer: Account | undefined) {
  const { uid, icon, name, sign } = who;
  const present = uidUnlessBlocked(viewer, uid);
  return {
    uid,
    icon,
    name,
    sign,
    online_status: Number(!presence.isOnline(present)),
    online_dateline_diff: presence.lastSeenAgo(present),
    city: cityOf(who).name,
  };
}

/** Users with a title, the highest title first. */
export const nobles = (viewer: Account | undefined): NobleEntry[] =>
  [...accounts.all.keys()]
    .map(rankedAccountFinder("title", viewer))
    .filter((who) => who !== undefined)
    .filter(({ title }) => title > 0)
    .sort((a, b) => b.title - a.title || b.vip - a.vip)
    .slice(0, maxRows)
    .map((who) => ({ ...person(who, viewer), title: who.title }));

/** Why a user is popular. A hidden title does not count. */
function fame(who: Account, hosts: Set<Account>): Pick<PopularEntry, "popular_type" | "level"> | undefined {
  if (fameApplicationOf(who).status === "agree") return { popular_type: "attestation", level: 0 };
  if (hosts.has(who)) return { popular_type: "chatroom", level: 0 };
  const [guard] = guardsOf(who);
  if (guard && guard.level < 3) return { popular_type: "defend", level: guard.level };
  return who.title && !isHiddenFromRanking(hideableRankings.title, who.uid)
    ? { popular_type: "title", level: who.title }
    : undefined;
}

function popular(viewer: Account | undefined): PopularEntry[] {
  const hosts = new Set(roomsOfType("newActive").map(({ owner }) => owner));
  const find = rankedAccountFinder();
  return [...accounts.all.keys()]
    .flatMap((uid) => {
      const who = find(uid);
      const known = who && fame(who, hosts);
      return known ? { ...person(who, viewer), ...known, score: popularityScoreOf(uid) } : [];
    })
    .sort((a, b) => b.score - a.score);
}

/** Couples by the value of their gifts to each other. Each pair appears once. */
function couples(): CoupleEntry[] {
  const known = new Set<string>();
  const find = rankedAccountFinder();
  return [...accounts.all.values()]
    .flatMap((who) => guardsOf(who).map((guard) => ({ ...guard, who: find(who.uid), by: find(guard.uid) })))
    .flatMap(({ who, by, level, until }) => {
      if (!who || !by || level > 2) return [];
      const worth = giftWorthGiven(who.uid, by.uid) + giftWorthGiven(by.uid, who.uid);
      return { who, by, level, until, worth };
    })
    .sort((a, b) => b.worth - a.worth || a.level - b.level || b.until - a.until)
    .filter(({ who, by }) => {
      const pair = [who.uid, by.uid].sort().join();
      return !known.has(pair) && known.add(pair);
    })
    .map(({ who, by, level, until }, index) => ({
      uid: by.uid,
      uicon: by.icon,
      uname: by.name,
      defend: who.uid,
      toicon: who.icon,
      toname: who.name,
      rank: index + 1,
      position: level,
      dateline_expire: Math.floor(until / 1000),
    }));
}

publicApi("rank/defend", ({ me, device, form: { tp, page } }) => {
  const read = <Entry>(list: Entry[], keyOf: (entry: Entry) => unknown) =>
    new ReplyWithExtras(stablePage({ me, device }, `rank ${tp}`, list, keyOf, page, size).rows, { hideRank: false });
  if (tp === "title")
    return new ReplyWithExtras(nobles(me), { hideRank: !!me && isHiddenFromRanking(hideableRankings.title, me.uid) });
  if (tp === "hot") return read(popular(me), ({ uid }) => uid);
  return read(couples(), ({ uid, defend }) => `${uid} ${defend}`);
});
