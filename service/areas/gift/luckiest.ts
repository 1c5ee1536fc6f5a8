/*
 * Describes the newest box or piece entry of the lucky list, with its age in minutes.
 */
import type { LuckyOne } from "../../../wire/vip";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { newestLuck } from "./luckyOnes";

/** Who has just opened a box, or joined pieces, and when. */
export function luckiest(by: "box" | "piece"): LuckyOne | undefined {
  const luck = newestLuck().find(({ from }) => (from === "piece") === (by === "piece"));
  const who = luck && accounts.get(luck.uid);
  if (!who) return undefined;
  const { opened, from, gift, number, at } = luck;
  // Whole minutes, rounded down: 59 seconds give 0 and read as just now, 150 seconds give 2. Hours
  // are not formed, so three hours read as 180 minutes.
  const minutes = Math.floor((now() - at) / 60_000);
  return {
    icon: who.icon,
    name: who.name,
    open_num: `${opened}`,
    type: from,
    cimage: `static/gift/${gift}.png`,
    cnum: number,
    time: minutes ? `${minutes}分钟前` : "刚刚",
  };
}
