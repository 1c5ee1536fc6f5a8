import { DiskTable } from "../world/kept";
import { Refusal } from "../world/Refusal";

const done = new DiskTable<{ path?: string; gave: unknown }>("doneOnce");

/** Whether a request is being handled outside of `once`. */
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

/** Call this where a user loses something. Throws outside of `once`, because a repeated request would take it twice. */
export function requireIdempotency() {
  if (isBare) throw new Error("A repeated request would take this twice: call it inside of `once`");
}

/** Makes requests idempotent: one with the same key was sent again because its response got lost, and gets the stored result. */
export function createIdempotencyGuard(uid: number, path: string, word = "") {
  const key = word.slice(0, 64);
  let isHeeded = !key;
  function once<Result>(act: () => Result): Result {
    isHeeded = true;
    if (!key) return run(false, act);
    const known = done.get(uid, key);
    if (known && (known.path ?? path) !== path) throw new Refusal("请求有误，请重新打开页面后再试"); // the key belongs to another request
    if (known) return known.gave as Result;
    const gave = run(false, act);
    done.put({ path, gave }, uid, key);
    return gave;
  }
  function heeded<Given>(given: Given): Given {
    if (given instanceof Promise) return given.then(heeded) as Given;
    if (!isHeeded) throw new Error(`The handler of ${path} does not use \`once\`, although the client sent a key`);
    return given;
  }
  /** Runs a handler. Throws if it does not use `once` although the client sent a key, which would otherwise go unnoticed. */
  const checked = <Given>(answer: () => Given): Given => heeded(run(true, answer));
  return { once, checked };
}
