import { createHash } from "node:crypto";
import { changes } from "../world/kept";

/** Longer than any client waits for an answer. */
const memory = 30_000;
/** In characters: an answer that changed nothing can as well be given anew, unless it is short; and all of them. */
const longest = 1000;
const room = 32 << 20;

/** The oldest first. */
const answers = new Map<string, { text: Promise<string>; at: number; length: number }>();
let taken = 0;

function forgetOld() {
  for (const [question, { at, length }] of answers) {
    if (performance.now() - at < memory && taken < room) return;
    answers.delete(question);
    taken -= length;
  }
}

/**
 * A browser whose kept line breaks before the answer sends the form again by itself, and its page never hears of that: what it
 * asks for is done once, and gets one answer. `sent` is all that came. Clients number their questions, so a second tap is another one.
 */
export function onceSent(sent: unknown[], answer: () => Promise<string>): Promise<string> {
  forgetOld();
  const question = createHash("sha256").update(JSON.stringify(sent)).digest("base64url");
  const known = answers.get(question);
  if (known) return known.text;
  const before = changes;
  const given = { text: answer(), at: performance.now(), length: 0 };
  answers.set(question, given);
  const weigh = ({ length }: string) => {
    if (answers.get(question) !== given) return;
    if (length > longest && changes === before) return void answers.delete(question);
    given.length = length;
    taken += length;
  };
  given.text.then(weigh, () => {});
  return given.text;
}
