import { toInt } from "../../base/read";
import { CachedNames } from "../../link/CachedNames";
import type { Conversation } from "../../link/im/Conversation";
import { userStates } from "../../link/States";
import { loadUserStates } from "../../link/statesApi";
import { sleep, throttleAsync } from "../../toolkit/timers";

const maxPolled = 100;
const pause = 15_000;

const unknown = new Set<number>();

/** Loads the states of new rows together, because many messages at once bring many new rows. */
const askUnknown = throttleAsync(2000, new AbortController().signal, async () => {
  await sleep(300);
  const uids = [...unknown];
  unknown.clear();
  await loadUserStates(uids).catch(() => {});
});

/** The online states of the people in the rows, until the user logs out. */
export class ConversationOnlineStates {
  #askedAt: number | undefined;

  constructor(readonly login: AbortSignal) {}

  /** Called when a person's row is drawn. Loads the person's state if the row is too far down for `refresh`. */
  see(uid: number) {
    if (this.#askedAt === undefined || userStates.of(uid)) return;
    unknown.add(uid);
    askUnknown();
  }

  /** Loads the states of the top rows, at most every 15 seconds. */
  async refresh(rows: readonly Conversation[]) {
    if (this.#askedAt !== undefined && performance.now() - this.#askedAt < pause) return;
    const people = rows.slice(0, maxPolled).filter(({ type }) => type === "private");
    if (!people.length) return;
    this.#askedAt = performance.now();
    const uids = people.map(({ targetId }) => toInt(targetId));
    const { names } = await loadUserStates(uids, this.login);
    if (this.login.aborted) return;
    for (const name of names) await CachedNames.instance.set(name);
  }
}
