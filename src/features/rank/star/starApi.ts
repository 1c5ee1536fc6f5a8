import type { StarEntry, WeekStar } from "../../../../wire/ranks";
import type { UntrustedFields } from "../../../../wire/replies";
import { toBool, toInt, toItems, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** 0: who received most. 1: who gave most. */
export type GiftSide = 0 | 1;

const readEntry = (entry: UntrustedFields<StarEntry>) => ({
  uid: toInt(entry.uid),
  icon: toText(entry.icon),
  name: toText(entry.name),
  count: toText(entry.gnum),
});
export type WeeklyStar = ReturnType<typeof readEntry>;

/** Reads one of the week's two gifts from the response. */
function readGift(star: UntrustedFields<WeekStar>, gift: "g1" | "g2") {
  const [top, lists, about, user] = [
    toObject(star.lastWeekTop),
    toObject(star.currWeekData),
    toObject(star.currWeekGift),
    toObject(star.currWeekUser),
  ];
  return {
    name: toText(about[`${gift}gname`]),
    icon: toText(about[`${gift}gift`]),
    /** The frames of the first three places. Places four and five get the last one, too. */
    frames: [toText(about[`${gift}h1`]), toText(about[`${gift}h2`]), toText(about[`${gift}h3`])],
    stars: toItems(lists[`${gift}data`], readEntry),
    own: { place: toInt(user[`${gift}Order`]), count: toInt(user[`${gift}num`]) },
    /** The winner of last week, and the gift. */
    winner: {
      uid: toInt(top[`${gift}uid`]),
      icon: toText(top[`${gift}icon`]),
      name: toText(top[`${gift}name`]),
      frame: toText(top[`${gift}h1`]),
      gift: toText(top[`${gift}gift`]),
      giftName: toText(top[`${gift}gname`]),
    },
  };
}
export type StarGift = ReturnType<typeof readGift>;

export async function loadStars(side: GiftSide, signal: AbortSignal) {
  const star = toObject(await ask("rank/weekstar/", { query: { tp: side === 1, version: 1 }, signal }));
  const { hasData, icon, name } = toObject(star.currWeekUser);
  return {
    gifts: [readGift(star, "g1"), readGift(star, "g2")] as const,
    /** The user's picture and name. Undefined if he is in neither of the two lists. */
    user: toBool(hasData) ? { icon: toText(icon), name: toText(name) } : undefined,
  };
}
export type WeekStars = Awaited<ReturnType<typeof loadStars>>;
