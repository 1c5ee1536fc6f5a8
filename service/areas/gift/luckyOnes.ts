import type { BoxGrade } from "../../../wire/gifts";
import type { Account } from "../../world/accounts";
import { now } from "../../world/clock";
import { nextId, persistentMap } from "../../world/kept";
import type { GiftItem } from "../bag/giftCatalog";

interface Luck {
  uid: number;
  /** The room in which the user was, or 0. */
  rid: number;
  from: BoxGrade | "piece";
  opened: number;
  /** The most expensive prize, and how many of it. */
  gift: number;
  number: number;
  at: number;
}

const newest = persistentMap<number, Luck>("newestLuck");
const maxEntries = 100;

export function noteLuck(
  { uid }: Account,
  rid: number | undefined,
  from: Luck["from"],
  opened: number,
  won: Map<GiftItem, number>,
  at = now(),
) {
  const [best] = [...won].sort(([a], [b]) => b.price - a.price);
  if (!best) return;
  const [{ id: gift }, number] = best;
  const turn = nextId("newestLuck");
  newest.set(turn, { uid, rid: rid ?? 0, from, opened, gift, number, at });
  newest.delete(turn - maxEntries);
}

/** Users with lucky prizes, the newest first. */
export const recentLuckyOnes = () => [...newest.values()].reverse();
