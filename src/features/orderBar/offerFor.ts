/** What the bar invites to, in the words of the settings that keep when it was closed. */
export type OfferKind = "Friend" | "Order" | "Gift" | "Defend";

interface Standing {
  follows: boolean;
  guards: boolean;
  /** He looked at a skill before he came. */
  hasSkill: boolean;
  /** When each was closed, in milliseconds; 0 for never. */
  closed: Record<OfferKind, number>;
  now: number;
  isReview: boolean;
}

const threeDays = 259_200_000;

/** The next step from one person to another. Who does not want to follow is asked once, and about all else again after three days. */
export function offerFor({ follows, guards, hasSkill, closed, now, isReview }: Standing): OfferKind | undefined {
  const isDue = (offer: OfferKind) => !closed[offer] || now - closed[offer] > threeDays;
  if (!follows && !closed.Friend) return "Friend";
  if (hasSkill && isDue("Order")) return "Order";
  if (isDue("Gift")) return "Gift";
  return !isReview && !guards && follows && isDue("Defend") ? "Defend" : undefined;
}
