import type { PrefixedFields, StarEntry } from "../../../wire/ranks";
import { publicApi } from "../../server/api";
import { starAvatarFrames } from "../bag/commodities";
import { giftCatalog } from "../bag/giftCatalog";
import { starGifts, starRanking, starWeek } from "../gift/stars";
import { rankedAccountFinder } from "./ranked";

const maxRows = 50;
const find = rankedAccountFinder();

/** Puts "g1" or "g2" before all field names, because two gifts share each part of the response. */
const named = <Gift extends "g1" | "g2", Facts extends object>(gift: Gift, facts: Facts) =>
  Object.fromEntries(Object.entries(facts).map(([name, value]) => [gift + name, value])) as PrefixedFields<Gift, Facts>;

publicApi("rank/weekstar", ({ me, form: { tp: areGivers }, origin }) => {
  const week = starWeek();
  const picture = (path: string) => `${origin}/storage/${path}`;
  const frame = (place: number) => picture(`static/head/header_${starAvatarFrames[place - 1]}.png`);
  const about = (id: number) => ({ gift: picture(`static/gift/${id}.png`), gname: giftCatalog.get(id)?.name ?? "" });

  const list = (week: number, gift: number): StarEntry[] =>
    starRanking(week, gift, areGivers ? "from" : "to").flatMap(({ uid, number }) => {
      const who = find(uid);
      return who ? { uid, icon: picture(`${who.icon}!head150`), name: who.name, gnum: number } : [];
    });

  const parts = <Gift extends "g1" | "g2">(gift: Gift, now: number, before: number) => {
    const entries = list(week, now);
    const [winner] = list(week - 1, before);
    const own = entries.findIndex(({ uid }) => uid === me?.uid);
    return {
      top: winner && named(gift, { uid: winner.uid, icon: winner.icon, name: winner.name, h1: frame(1), ...about(before) }),
      data: named(gift, { data: entries.slice(0, maxRows) }),
      gift: named(gift, { ...about(now), h1: frame(1), h2: frame(2), h3: frame(3) }),
      // A user without any gift comes last.
      own: named(gift, { Order: own < 0 ? entries.length + 1 : own + 1, num: entries[own]?.gnum ?? 0 }),
      stands: own >= 0,
    };
  };

  const [now, before] = [starGifts(week), starGifts(week - 1)];
  const [g1, g2] = [parts("g1", now[0], before[0]), parts("g2", now[1], before[1])];
  const user = me && (g1.stands || g2.stands) && { icon: picture(`${me.icon}!head150`), name: me.name, ...g1.own, ...g2.own };
  return {
    lastWeekTop: { ...g1.top, ...g2.top },
    currWeekData: { ...g1.data, ...g2.data },
    currWeekGift: { ...g1.gift, ...g2.gift },
    currWeekUser: user ? { hasData: true, ...user } : { hasData: false },
  };
});
