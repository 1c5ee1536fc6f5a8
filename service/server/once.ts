import { Shelf } from "../world/kept";
import { Refusal } from "../world/Refusal";

const done = new Shelf<{ path?: string; gave: unknown }>("doneOnce");

/** Whoever asks again with the same word, since the answer got lost, means the same thing and gets the same answer. */
export function onceFor(uid: number, path: string, word = "") {
  const key = word.slice(0, 64);
  let isHeeded = !key;
  function once<Result>(act: () => Result): Result {
    isHeeded = true;
    if (!key) return act();
    const known = done.get(uid, key);
    if (known && (known.path ?? path) !== path) throw new Refusal("参数错误"); // it meant something else
    if (known) return known.gave as Result;
    const gave = act();
    done.put({ path, gave }, uid, key);
    return gave;
  }
  /** For what an answer gives: else nobody would notice one that does the same twice. */
  function checked<Given>(given: Given): Given {
    if (given instanceof Promise) return given.then(checked) as Given;
    if (!isHeeded) throw new Error(`The answer to ${path} does nothing \`once\`, though its client relies on it`);
    return given;
  }
  return { once, checked };
}
