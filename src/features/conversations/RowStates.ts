import { toInt } from "../../base/read";
import { CachedNames } from "../../link/CachedNames";
import type { Conversation } from "../../link/im/Conversation";
import { userStates } from "../../link/States";
import { loadUserStates } from "../../link/statesApi";
import { sleep, throttleAsync } from "../../toolkit/timers";

/** Whose state is asked for again and again. */
const watched = 100;
const pause = 15_000;

const unknown = new Set<number>();

/** A flood of messages brings a new row with each: their people are asked for together. */
const askUnknown = throttleAsync(2000, new AbortController().signal, async () => {
  await sleep(300);
  const uids = [...unknown];
  unknown.clear();
  await loadUserStates(uids).catch(() => {});
});

/** Who of the people in the rows is there, for as long as the user is logged in. */
export class RowStates {
  #askedAt: number | undefined;

  constructor(readonly login: AbortSignal) {}

  /** This row is drawn. Of those far down nobody has asked yet who is there. */
  see(uid: number) {
    if (this.#askedAt === undefined || userStates.of(uid)) return;
    unknown.add(uid);
    askUnknown();
  }

  /** Asks for those on top, where it is time. */
  async refresh(rows: readonly Conversation[]) {
    if (this.#askedAt !== undefined && performance.now() - this.#askedAt < pause) return;
    const people = rows.slice(0, watched).filter(({ type }) => type === "private");
    if (!people.length) return;
    this.#askedAt = performance.now();
    const uids = people.map(({ targetId }) => toInt(targetId));
    const { names } = await loadUserStates(uids, this.login);
    if (this.login.aborted) return;
    for (const name of names) await CachedNames.instance.set(name);
  }
}
