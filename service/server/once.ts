import { DiskTable } from "../world/kept";
import { Refusal } from "../world/Refusal";

const done = new DiskTable<{ path?: string; gave: unknown }>("doneOnce");

/** An answer runs, and nothing of it is done `once`. */
let isBare = false;

function run<Result>(bare: boolean, act: () => Result): Result {
  const before = isBare;
  isBare = bare;
  try {
    return act();
  } finally {
    isBare = before;
  }
}

/** Belongs into whatever takes something from who asks: an answer must do that `once`. */
export function requireOnce() {
  if (isBare) throw new Error("Who has not heard this answer asks again, and would lose as much again: do it `once`");
}

/** Whoever asks again with the same word, since the answer got lost, means the same thing and gets the same answer. */
export function onceFor(uid: number, path: string, word = "") {
  const key = word.slice(0, 64);
  let isHeeded = !key;
  function once<Result>(act: () => Result): Result {
    isHeeded = true;
    if (!key) return run(false, act);
    const known = done.get(uid, key);
    if (known && (known.path ?? path) !== path) throw new Refusal("参数错误"); // it meant something else
    if (known) return known.gave as Result;
    const gave = run(false, act);
    done.put({ path, gave }, uid, key);
    return gave;
  }
  function heeded<Given>(given: Given): Given {
    if (given instanceof Promise) return given.then(heeded) as Given;
    if (!isHeeded) throw new Error(`The answer to ${path} does nothing \`once\`, though its client relies on it`);
    return given;
  }
  /** Gives an answer. Else nobody would notice one that does the same twice. */
  const checked = <Given>(answer: () => Given): Given => heeded(run(true, answer));
  return { once, checked };
}
