import { isReal } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { tokenBucket } from "../../world/tokenBucket";
import { hasWrittenTo } from "./written";

/** The bytes that each writer has sent to a reader since he last looked. Every new device of the reader has to fetch them. */
const unseen = persistentMap<number, Map<number, number>>("unseenBytes");
/** The limits for unread bytes. Strangers share one; once it is used up each of them can still send a few messages. */
const [fewWords, fromStranger, fromStrangers, fromFriend] = [32 << 10, 256 << 10, 1 << 20, 4 << 20];

/** Limits what a member writes to groups, because nobody knows who has read it. */
const inGroups = tokenBucket(1 << 20, 500);

/** How much unread text one writer may leave for a reader. */
function allowanceFor(from: number, to: number) {
  if (hasWrittenTo(to, from)) return fromFriend;
  const large = [...unseen.getOrCreateMap(to)].filter(
    ([other, bytes]) => bytes > fewWords && other !== from && !hasWrittenTo(to, other),
  );
  const left = fromStrangers - large.reduce((sum, [, bytes]) => sum + bytes, 0);
  return Math.max(fewWords, Math.min(left, fromStranger));
}

/** Limits how much users write to others who do not read it. */
export const messageFloods = {
  /** Counts a message to a user. Returns whether it is too much. */
  toPerson(from: number, to: number, bytes: number): boolean {
    if (!isReal(to)) return false;
    const own = unseen.getOrCreateMap(to);
    const sum = (own.get(from) ?? 0) + bytes;
    if (sum > fewWords && sum > allowanceFor(from, to)) return true;
    own.set(from, sum);
    return false;
  },
  /** Counts a message to a group. Returns whether it is too much. */
  toGroup: (from: number, bytes: number): boolean => !inGroups(from, bytes),
  /** Resets the count when the reader has looked at the conversation. */
  endFor: (reader: number, writer: number) => void unseen.get(reader)?.delete(writer),
};
