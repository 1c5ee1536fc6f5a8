import { System } from "../../base/phone/System";
import type { Conversation } from "../../link/im/Conversation";

const byTime = (a: Conversation, b: Conversation) => Number(b.isTop) - Number(a.isTop) || b.sentTime - a.sentTime;

export const isStranger = ({ type, uid }: Conversation, familiar: ReadonlySet<number>) =>
  type === "private" && !familiar.has(uid) && !System.isSystemUser(uid);

/**
 * Separates conversations with strangers, except those that were in the list `before`, so that no chat is lost by unfollowing.
 * Each conversation that can be opened is in exactly one of the two lists.
 */
export function partitionStrangers(
  all: Iterable<Conversation>,
  familiar: ReadonlySet<number>,
  before: readonly Conversation[] = [],
) {
  const listed = new Set(before.map(({ key }) => key));
  const known: Conversation[] = [];
  const strangers: Conversation[] = [];
  for (const conversation of all) {
    if (isStranger(conversation, familiar) && !listed.has(conversation.key)) strangers.push(conversation);
    else if (conversation.type === "private" || conversation.type === "group") known.push(conversation);
  }
  return { known: known.sort(byTime), strangers: strangers.sort(byTime) };
}

/** Inserts the strangers' entry at its place among the sorted conversations. */
export function insertStrangersRow(greeting: Conversation, known: readonly Conversation[]): Conversation[] {
  const at = known.findIndex((other) => byTime(greeting, other) <= 0);
  return known.toSpliced(at < 0 ? known.length : at, 0, greeting);
}
