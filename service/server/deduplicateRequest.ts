import { createHash } from "node:crypto";
import { changeCount } from "../world/kept";

type Answer = Buffer<ArrayBuffer>;

/** How long responses are stored, in milliseconds: longer than any client waits. */
const memory = 30_000;
/** The limit for all stored responses together. */
const maxBytes = 64 << 20;
/**
 * Up to this size in bytes responses are always stored, because seats and codes change without a record. Longer ones are stored
 * only if a record changed.
 */
const short = 2000;

/** Stored responses by the digest of their request, oldest first. */
const answers = new Map<string, { answer: Promise<Answer>; at: number; size: number }>();
let taken = 0;

function forgetOld() {
  for (const [question, { at, size }] of answers) {
    if (performance.now() - at < memory && taken < maxBytes) return;
    answers.delete(question);
    taken -= size;
  }
}

/**
 * Handles a request once, even if the browser repeats it because a reused connection broke. `sent` is the whole request.
 * Clients number their requests, so a second tap is a new one.
 */
export function deduplicateRequest(sent: unknown[], act: () => Promise<Answer>): Promise<Answer> {
  forgetOld();
  const question = createHash("sha256").update(JSON.stringify(sent)).digest("base64url");
  const known = answers.get(question);
  if (known) return known.answer;
  const before = changeCount;
  const given = { answer: act(), at: performance.now(), size: 0 };
  answers.set(question, given);
  const weigh = ({ length }: Answer) => {
    if (answers.get(question) !== given) return;
    if (length > short && changeCount === before) return void answers.delete(question);
    given.size = length;
    taken += length;
  };
  given.answer.then(weigh, () => {});
  return given.answer;
}
