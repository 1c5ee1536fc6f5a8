import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import { loadRedpoints } from "./messageApi";

type News = Awaited<ReturnType<typeof loadRedpoints>>;

/** An answer to an older question is no news. */
let questions = 0;
let newest: Promise<void> | undefined;

/** A failure leaves what was known. */
async function ask() {
  const { uid } = Session;
  const question = ++questions;
  const told = uid ? await loadRedpoints(new AbortController().signal).catch(() => undefined) : undefined;
  if (told && question === questions && uid === Session.uid) news.known = told;
}

/**
 * What the line above the chat tab's lists tells of. It is learnt before somebody looks there:
 * a line that came later would move the rows under a finger.
 */
export const news = {
  known: undefined as News | undefined,

  /** Whoever is overtaken by another question waits for that one's answer. */
  async learn() {
    newest = ask();
    let known: typeof newest;
    do {
      known = newest;
      await known;
    } while (known !== newest);
  },

  /** Their list has shown them. */
  forgetFans() {
    questions++;
    if (news.known) news.known.follow = 0;
  },
};

news.learn();
eventCenter.addListener("im.conn.changed", (status) => status === "connected" && news.learn());
eventCenter.addListener("event.logout", () => void (news.known = undefined));
