export type StoredKey = string | number;

export type RecordKey = readonly [table: "records" | "shelves", part: string, owner: StoredKey, item: StoredKey];

/** A record, or an item of a shelf. */
export interface ChangedRecord {
  place: RecordKey;
  /** What it is now, as JSON; nothing once it is gone. */
  text(): string | undefined;
}

const changed = new Set<ChangedRecord>();
const leaving: (() => void)[] = [];
let takeBacks: (() => void)[] | undefined;
let ending = false;
let write = (_: Iterable<ChangedRecord>) => {};

/** From now on `to` writes down what each run changed. If it fails, the service ends before it has promised anything. */
export function writeWith(to: typeof write) {
  changed.clear();
  write = to;
}

/** A run is all that happens without an `await`. It is written down at its end, and as a whole. */
function end() {
  if (changed.size) write(changed);
  changed.clear();
  ending = false; // what leaves now need not wait again
  for (const leave of leaving.splice(0)) leave();
}

function endSoon() {
  if (!ending) queueMicrotask(end);
  ending = true;
}

/** How many there have been since the service began. */
export let changes = 0;

/** To be called after each change, with the way back. */
export function noteUndo(row: ChangedRecord, takeBack: () => void) {
  changes++;
  const isNew = !changed.has(row);
  changed.add(row);
  takeBacks?.push(() => {
    takeBack();
    if (isNew) changed.delete(row);
  });
  endSoon();
}

/** Answers and pushes leave once the changes that they tell of are written down. They leave in their order. */
export function afterCommit(leave: () => void) {
  if (!ending && !takeBacks) return leave();
  leaving.push(leave);
  endSoon();
}

/**
 * An error takes back all that `act` changed in kept records, and its pushes.
 * An `await` would let others change the same records meanwhile: whoever needs one changes nothing before it, and begins a `transaction` after it.
 */
export function transaction<Result>(act: () => Result): Result {
  const outer = takeBacks;
  const mine: (() => void)[] = [];
  const left = leaving.length;
  const takeAllBack = () => {
    for (const takeBack of mine.reverse()) takeBack();
  };
  takeBacks = mine;
  try {
    const result = act();
    if (result instanceof Promise && mine.length) throw new Error("Changed the world before an `await`, with no way back");
    outer?.push(takeAllBack);
    return result;
  } catch (error) {
    takeAllBack();
    leaving.length = left;
    throw error;
  } finally {
    takeBacks = outer;
  }
}

/** What `act` changes stays, even if the `transaction` around it fails: a number that was given, a guess that was wrong. */
export function withoutRollback<Result>(act: () => Result): Result {
  const outer = takeBacks;
  takeBacks = undefined;
  try {
    return act();
  } finally {
    takeBacks = outer;
  }
}
