import type { StarEntry, WeekStar } from "../../../../wire/ranks";
import type { UntrustedFields } from "../../../../wire/replies";
import { toBool, toInt, toItems, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

/** Who got most, or who gave most. */
export type StarSide = 0 | 1;

const readEntry = (entry: UntrustedFields<StarEntry>) => ({
  uid: toInt(entry.uid),
  icon: toText(entry.icon),
  name: toText(entry.name),
  count: toText(entry.gnum),
});
export type WeeklyStar = ReturnType<typeof readEntry>;

/** All that the answer says of one of the week's two gifts. */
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
    /** Of the first three places; the last one is worn down to the fifth. */
    frames: [toText(about[`${gift}h1`]), toText(about[`${gift}h2`]), toText(about[`${gift}h3`])],
    stars: toItems(lists[`${gift}data`], readEntry),
    own: { place: toInt(user[`${gift}Order`]), count: toInt(user[`${gift}num`]) },
    /** Who led last week, and by what. */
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

export async function loadStars(side: StarSide, signal: AbortSignal) {
  const star = toObject(await ask("rank/weekstar/", { query: { tp: side === 1, version: 1 }, signal }));
  const { hasData, icon, name } = toObject(star.currWeekUser);
  return {
    gifts: [readGift(star, "g1"), readGift(star, "g2")] as const,
    /** Only who stands in one of the lists has a place of his own. */
    user: toBool(hasData) ? { icon: toText(icon), name: toText(name) } : undefined,
  };
}
export type WeekStars = Awaited<ReturnType<typeof loadStars>>;
