import { createHash } from "node:crypto";

type Outcome = { value: unknown } | { error: unknown };

/** Longer than any client waits for an answer. */
const memory = 30_000;
let [young, old] = [new Map<string, Outcome>(), new Map<string, Outcome>()];
let since = 0;

function remember(question: string, outcome: Outcome) {
  const time = performance.now();
  if (time - since > memory) [young, old, since] = [new Map(), young, time];
  young.set(question, outcome);
}

/**
 * A browser whose kept line breaks before the answer sends the form again by itself, and its page never hears of that: what it
 * asks for is done once, and gets one answer. `sent` is all that came. Clients number their questions, so a second tap is another one.
 */
export function onceSent<Result>(sent: unknown[], answer: () => Result): Result {
  const question = createHash("sha256").update(JSON.stringify(sent)).digest("base64url");
  const known = young.get(question) ?? old.get(question);
  if (known && "error" in known) throw known.error;
  if (known) return known.value as Result;
  try {
    const value = answer();
    remember(question, { value });
    return value;
  } catch (error) {
    remember(question, { error });
    throw error;
  }
}
