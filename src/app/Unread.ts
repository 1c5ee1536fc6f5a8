import { makeAutoObservable, runInAction } from "mobx";
import { eventCenter } from "../base/events";
import { Badge } from "../base/phone/Badge";
import { toInt } from "../base/read";
import { Session } from "../base/session/Session";
import { runAfter, throttleAsync } from "../toolkit/timers";

/** The number of unread messages, for the chat tab and the app's icon. */
export class Unread {
  count = 0;

  constructor(life: AbortSignal) {
    makeAutoObservable(this, {}, { autoBind: true });
    const follow = throttleAsync(500, life, this.load);
    eventCenter.addListener("im.unread.changed", ({ left }) => toInt(left) === 0 && follow(), life);
    eventCenter.addListener("im.unread.clearall", this.load, life);
    eventCenter.addListener("im.past.received", follow, life);
    eventCenter.addListener("im.message.recall", this.load, life); // a recalled message no longer counts as unread
    eventCenter.addListener("im.conn.changed", (status) => status === "connected" && this.load(), life);
    eventCenter.addListener("event.logout", this.load, life);
    runAfter(1000, life, this.load); // the message storage starts after the first screen
  }

  /** Counts again. After a failure the last number stays; for a guest it is 0. */
  async load() {
    const { uid } = Session;
    if (!uid) return this.#set(0);
    const counting = import("../link/im/Im").then(({ Im }) => Im.getTotalUnreadCount());
    const count = await counting.catch(() => -1);
    if (count >= 0 && uid === Session.uid) this.#set(count);
  }

  #set(count: number) {
    runInAction(() => (this.count = count));
    Badge.setBadge(count).catch(() => {}); // not every phone has a badge
  }
}
