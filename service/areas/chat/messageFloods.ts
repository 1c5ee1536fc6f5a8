import { isReal } from "../../world/accounts";
import { persistentMap } from "../../world/kept";
import { tokenBucket } from "../../world/tokenBucket";
import { hasWrittenTo } from "./written";

/** Bytes that wait for somebody to look at them, by their writers: each new phone of his has to fetch them. */
const unseen = persistentMap<number, Map<number, number>>("unseenBytes");
/** Strangers share what they leave with somebody. Once that is full, each of them still has a few words. */
const [fewWords, fromStranger, fromStrangers, fromFriend] = [32 << 10, 256 << 10, 1 << 20, 4 << 20];

/** Of a group's members nobody can say who has looked: each of them may write so much at once, and a little more every second. */
const inGroups = tokenBucket(1 << 20, 500);

/** How much may wait from one writer, beside what others have left there. */
function allowanceFor(from: number, to: number) {
  if (hasWrittenTo(to, from)) return fromFriend;
  const large = [...unseen.getOrCreateMap(to)].filter(
    ([other, bytes]) => bytes > fewWords && other !== from && !hasWrittenTo(to, other),
  );
  const left = fromStrangers - large.reduce((sum, [, bytes]) => sum + bytes, 0);
  return Math.max(fewWords, Math.min(left, fromStranger));
}

/** Who writes more than others can want keeps their messages from them. */
export const messageFloods = {
  /** Counts what somebody writes to a person. Gives whether that is too much. */
  toPerson(from: number, to: number, bytes: number): boolean {
    if (!isReal(to)) return false;
    const own = unseen.getOrCreateMap(to);
    const sum = (own.get(from) ?? 0) + bytes;
    if (sum > fewWords && sum > allowanceFor(from, to)) return true;
    own.set(from, sum);
    return false;
  },
  /** The same for what he writes to groups. */
  toGroup: (from: number, bytes: number): boolean => !inGroups(from, bytes),
  /** Somebody has looked at what another one wrote. */
  endFor: (reader: number, writer: number) => void unseen.get(reader)?.delete(writer),
};
