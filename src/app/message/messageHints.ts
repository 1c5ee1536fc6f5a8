import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import type { SafePromise } from "../../toolkit/SafePromise";
import { loadMessageHints } from "./messageApi";

type News = Awaited<ReturnType<typeof loadMessageHints>>;

/** The number of the newest request. Responses to earlier ones are dropped. */
let requests = 0;
let newest: Promise<void> | undefined;
/** How long loaded numbers are reused, in milliseconds, because three places need them at the start. */
const fresh = 10_000;
let freshUntil = 0;

/** Loads the numbers of family applicants and new fans. After a failure the previous ones stay. */
async function ask() {
  const { uid } = Session;
  const request = ++requests;
  freshUntil = performance.now() + fresh;
  const told = uid ? await loadMessageHints(new AbortController().signal).catch(() => undefined) : undefined;
  if (request !== requests) return;
  if (told && uid === Session.uid) messageHints.known = told;
  else freshUntil = 0;
}

async function answered() {
  let known: typeof newest;
  do {
    known = newest;
    await known;
  } while (known !== newest);
}

/**
 * The numbers behind the tip above the lists of the message tab. They are loaded before the tab opens,
 * because a late tip would move the rows under a finger.
 */
export const messageHints = {
  known: undefined as News | undefined,

  /** Loads the numbers again, unless the time `isEnough` is still to come. Waits for the newest request. */
  refresh(isEnough = 0): SafePromise {
    if (performance.now() >= isEnough) newest = ask();
    return answered();
  },

  /** Calls `refresh`, unless the numbers were loaded a moment ago. */
  look: () => messageHints.refresh(freshUntil),

  /** Forgets the new fans, whose list was opened. `look` then pauses, as the service may still count them. */
  forgetFans() {
    requests++;
    freshUntil = messageHints.known ? performance.now() + fresh : 0;
    if (messageHints.known) messageHints.known.follow = 0;
  },
};

messageHints.refresh();
eventCenter.addPermanentListener("im.conn.changed", (status) => status === "connected" && messageHints.look());
eventCenter.addPermanentListener("event.logout", () => {
  messageHints.known = undefined;
  freshUntil = 0;
});
