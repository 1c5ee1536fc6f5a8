import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import type { SafePromise } from "../../toolkit/SafePromise";
import { loadRedpoints } from "./messageApi";

type News = Awaited<ReturnType<typeof loadRedpoints>>;

/** An answer to an older question is no news. */
let questions = 0;
let newest: Promise<void> | undefined;
/** So long the newest question serves whoever looks: a start has three reasons to ask. */
const fresh = 10_000;
let freshUntil = 0;

/** A failure leaves what was known. */
async function ask() {
  const { uid } = Session;
  const question = ++questions;
  freshUntil = performance.now() + fresh;
  const told = uid ? await loadRedpoints(new AbortController().signal).catch(() => undefined) : undefined;
  if (question !== questions) return;
  if (told && uid === Session.uid) news.known = told;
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
 * What the line above the chat tab's lists tells of. It is learnt before somebody looks there:
 * a line that came later would move the rows under a finger.
 */
export const news = {
  known: undefined as News | undefined,

  /** Whoever is overtaken by another question waits for that one's answer. */
  refresh(isEnough = 0): SafePromise {
    if (performance.now() >= isEnough) newest = ask();
    return answered();
  },

  /** As `learn`, unless that was a moment ago. */
  look: () => news.refresh(freshUntil),

  /** Their list is opened: until the service knows that, it would tell of them once more. */
  forgetFans() {
    questions++;
    freshUntil = news.known ? performance.now() + fresh : 0;
    if (news.known) news.known.follow = 0;
  },
};

news.refresh();
eventCenter.addPermanentListener("im.conn.changed", (status) => status === "connected" && news.look());
eventCenter.addPermanentListener("event.logout", () => {
  news.known = undefined;
  freshUntil = 0;
});
