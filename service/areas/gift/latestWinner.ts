/*
 * Turns the newest fitting entry of the lucky list into the line that the shop shows, with the age
 * as text.
 */
import type { LatestBoxPrize } from "../../../wire/vip";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { timeAgo } from "../../world/times";
import { recentLuckyOnes } from "./luckyOnes";

/** The latest user who opened a box or joined pieces. */
export function latestWinner(by: "box" | "piece"): LatestBoxPrize | undefined {
  // Comparing two booleans lets a box of any grade match "box".
  const luck = recentLuckyOnes().find(({ from }) => (from === "piece") === (by === "piece"));
  // If this account is gone, the result is undefined; older entries are not tried.
  const who = luck && accounts.get(luck.uid);
  if (!who) return undefined;
  const { opened, from, gift, number, at } = luck;
  return {
    icon: who.icon,
    name: who.name,
    open_num: `${opened}`,
    type: from,
    cimage: `static/gift/${gift}.png`,
    cnum: number,
    time: timeAgo(now() - at),
  };
}
