import { Shelf } from "../world/kept";
import { Refusal } from "../world/Refusal";

const done = new Shelf<{ path?: string; gave: unknown }>("doneOnce");

/** Whoever asks again with the same word, since the answer got lost, means the same thing and gets the same answer. */
export const onceFor =
  (uid: number, path: string, word: string | undefined) =>
  <Result>(act: () => Result): Result => {
    const key = word?.slice(0, 64);
    if (!key) return act();
    const known = done.get(uid, key);
    if (known && (known.path ?? path) !== path) throw new Refusal("参数错误"); // it meant something else
    if (known) return known.gave as Result;
    const gave = act();
    done.put({ path, gave }, uid, key);
    return gave;
  };
