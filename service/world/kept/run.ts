export type StoredKey = string | number;

export type RecordKey = readonly [table: "records" | "shelves", part: string, owner: StoredKey, item: StoredKey];

/** A changed record of a `PersistentMap`, or item of a `DiskTable`. */
export interface ChangedRecord {
  place: RecordKey;
  /** The present value as JSON, or undefined if it was deleted. */
  text(): string | undefined;
}

const changed = new Set<ChangedRecord>();
const leaving: (() => void)[] = [];
let takeBacks: (() => void)[] | undefined;
let ending = false;
let write = (_: Iterable<ChangedRecord>) => {};

/** Sets the function that writes the changes of each run. If it fails, the service ends before any response is sent. */
export function setChangeWriter(to: typeof write) {
  changed.clear();
  write = to;
}

/** Ends a run, which is all code up to the next `await`. Writes its changes together, then sends responses and pushes. */
function end() {
  if (changed.size) write(changed);
  changed.clear();
  ending = false; // lets `afterCommit` send immediately, as all changes are written
  for (const leave of leaving.splice(0)) leave();
}

function endSoon() {
  if (!ending) queueMicrotask(end);
  ending = true;
}

/** The number of changes since the service started. */
export let changeCount = 0;

/** Call this after each change, with a function that undoes it. */
export function noteUndo(row: ChangedRecord, takeBack: () => void) {
  changeCount++;
  const isNew = !changed.has(row);
  changed.add(row);
  takeBacks?.push(() => {
    takeBack();
    if (isNew) changed.delete(row);
  });
  endSoon();
}

/** Calls `undo` if an error undoes the present `transaction`, for state outside stored records. The last one runs first. */
export const onRollback = (undo: () => void) => void takeBacks?.push(undo);

/** Calls `leave` once all changes so far are written, in the order of the calls. For responses and pushes. */
export function afterCommit(leave: () => void) {
  if (!ending && !takeBacks) return leave();
  leaving.push(leave);
  endSoon();
}

/**
 * Runs `act`. An error undoes all its changes to stored records, and its pushes. `act` must not `await` after a change, as
 * others may change the same records meanwhile.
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
    if (result instanceof Promise && mine.length) throw new Error("Stored data must not change before an `await`");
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

/** Runs `act` in a `transaction` and logs its error, so that other rooms and users are still served. */
export function tryTransaction(act: () => unknown) {
  try {
    transaction(act);
  } catch (error) {
    console.error(error);
  }
}

/** Runs `act`, whose changes stay even if the `transaction` around it fails: an id that was given, a wrong guess that counts. */
export function withoutRollback<Result>(act: () => Result): Result {
  const outer = takeBacks;
  takeBacks = undefined;
  try {
    return act();
  } finally {
    takeBacks = outer;
  }
}
