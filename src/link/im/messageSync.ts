import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { Session } from "../../base/session/Session";
import { runAfter } from "../../toolkit/timers";

/** How long a device without messages waits for the first ones, in milliseconds. */
const maxWait = 8000;

/** Whether this device has received all messages. */
class Mailbox {
  /** True once all messages are here, or after a time limit. Until then an empty list may just be early. */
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
    runAfter(maxWait, this.#login.signal, () => this.#end());
  }

  #end() {
    runInAction(() => (this.isUpToDate = true));
  }
}

export const messageSync = new Mailbox();
