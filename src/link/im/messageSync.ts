import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import { runAfter } from "../../toolkit/timers";

/** So long a device without any messages waits for the first ones. */
const longestWait = 8000;

/** The messages of this device as a whole. */
class Mailbox {
  /** It has all that was sent, or nobody can tell. Until then there is no saying that nobody wrote. */
  isUpToDate = false;
  #login = new AbortController();

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
    reaction(() => Session.uid, this.wait, { fireImmediately: true });
    eventCenter.addPermanentListener("im.conn.changed", (status) => status === "connected" && this.#end());
  }

  wait() {
    this.#login.abort();
    this.#login = new AbortController();
    this.isUpToDate = false;
    runAfter(longestWait, this.#login.signal, () => this.#end());
  }

  #end() {
    runInAction(() => (this.isUpToDate = true));
  }
}

export const messageSync = new Mailbox();
