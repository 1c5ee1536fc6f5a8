/** The kinds of suggestions. The settings that store when one was closed contain these names. */
export type SuggestionKind = "Friend" | "Order" | "Gift" | "Defend";

interface Standing {
  follows: boolean;
  guards: boolean;
  /** Whether the user came from the page of a skill. */
  hasSkill: boolean;
  /** When each kind of suggestion was closed, in milliseconds. 0: never. */
  closed: Record<SuggestionKind, number>;
  now: number;
  isReview: boolean;
}

const threeDays = 259_200_000;

/** The suggestion to show. Once closed, "Friend" never returns, and the others return after three days. */
export function suggestionFor({ follows, guards, hasSkill, closed, now, isReview }: Standing): SuggestionKind | undefined {
  const isDue = (offer: SuggestionKind) => !closed[offer] || now - closed[offer] > threeDays;
  if (!follows && !closed.Friend) return "Friend";
  if (hasSkill && isDue("Order")) return "Order";
  if (isDue("Gift")) return "Gift";
  return !isReview && !guards && follows && isDue("Defend") ? "Defend" : undefined;
}
