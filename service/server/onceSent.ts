import { createHash } from "node:crypto";
import { changes } from "../world/kept";

type Answer = Buffer<ArrayBuffer>;

/** Longer than any client waits for an answer. */
const memory = 30_000;
/** All that is remembered, in bytes. */
const most = 64 << 20;
/** What changed nothing can as well be answered anew. Short answers stay all the same: a seat or a code stands in no record. */
const short = 2000;

/** The oldest first. */
const answers = new Map<string, { answer: Promise<Answer>; at: number; size: number }>();
let taken = 0;

function forgetOld() {
  for (const [question, { at, size }] of answers) {
    if (performance.now() - at < memory && taken < most) return;
    answers.delete(question);
    taken -= size;
  }
}

/**
 * A browser whose kept line breaks before the answer sends the form again by itself, and its page never hears of that: what it
 * asks for is done once, and gets one answer. `sent` is all that came. Clients number their questions, so a second tap is another one.
 */
export function onceSent(sent: unknown[], act: () => Promise<Answer>): Promise<Answer> {
  forgetOld();
  const question = createHash("sha256").update(JSON.stringify(sent)).digest("base64url");
  const known = answers.get(question);
  if (known) return known.answer;
  const before = changes;
  const given = { answer: act(), at: performance.now(), size: 0 };
  answers.set(question, given);
  const weigh = ({ length }: Answer) => {
    if (answers.get(question) !== given) return;
    if (length > short && changes === before) return void answers.delete(question);
    given.size = length;
    taken += length;
  };
  given.answer.then(weigh, () => {});
  return given.answer;
}
