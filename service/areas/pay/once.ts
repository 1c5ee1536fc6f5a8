import type { Account } from "../../world/accounts";
import { Shelf } from "../../world/kept";

const done = new Shelf<{ gave: unknown }>("doneOnce");

/** Whoever asks again with the same word, since the answer got lost, means the same thing and gets the same answer. */
export function once<Result>(me: Account, word: string | undefined, act: () => Result): Result {
  const key = word?.slice(0, 64);
  if (!key) return act();
  const known = done.get(me.uid, key);
  if (known) return known.gave as Result;
  const gave = act();
  done.put({ gave }, me.uid, key);
  return gave;
}
