import { makeAutoObservable, observableRef, reaction, runInAction, when } from "mobx";
import { eventCenter } from "../../base/events";
import { toInt } from "../../base/read";
import { Session } from "../../base/session/Session";
import { errorMessageOf } from "../../base/words/errorMessageOf";
import { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";
import type { SafePromise } from "../../toolkit/SafePromise";
import { stack } from "../../toolkit/stack";
import { sleep, throttleAsync } from "../../toolkit/timers";
import { ConversationOnlineStates } from "./ConversationOnlineStates";
import { FamiliarUsers } from "./FamiliarUsers";
import { loadAllConversations } from "./loadAllConversations";
import { insertStrangersRow, isStranger, partitionStrangers } from "./partitionStrangers";
import { R } from "./R";

/** How many rows are read after a new message, which only changes the top of the list. */
const top = 50;
const pause = 250;

/** Waits until a page with a list of conversations is on top. False if the login ends first. */
const areSeen = (login: AbortSignal) =>
  when(() => ["/", "/message", "/HiList"].includes(stack.page?.name ?? ""), { signal: login }).then(
    () => true,
    () => false,
  );

/** All conversations of the user, shared by all pages that list them. */
class Inbox {
  /** Undefined until the device's storage has been read. */
  shown: Conversation[] | undefined = undefined;
  strangers: Conversation[] = [];
  /** Why the last load failed. */
  error: string | undefined = undefined;
  #greeting: Conversation | undefined;
  #all = new Map<string, Conversation>();
  #wanted: "all" | "top" | undefined;
  #running: Promise<void> | undefined;
  /** Aborted when the login ends. */
  #login = new AbortController();
  #familiar = this.#newFamiliar();
  #states = new ConversationOnlineStates(this.#login.signal);
  /** Loads the known people again: a stranger whom the user has followed or written to since becomes one of them. */
  readonly #learnAgain = throttleAsync(1000, new AbortController().signal, () => this.#familiar.refresh());

  constructor() {
    makeAutoObservable(this, { shown: observableRef, strangers: observableRef }, { autoBind: true });
    reaction(() => Session.uid, this.reset);
    eventCenter.addPermanentListener("im.unread.changed", ({ left }) => toInt(left) === 0 && this.#want("top"));
    eventCenter.addPermanentListener("im.message.sent", () => this.#want("top"));
    eventCenter.addPermanentListener("im.message.recall", () => this.#want("all"));
    eventCenter.addPermanentListener("im.past.received", () => this.#want("all"));
    eventCenter.addPermanentListener("im.unread.clearall", this.load);
    eventCenter.addPermanentListener("Order.Change", () => {
      if (!this.strangers.length) return;
      this.#familiar.isOld = true; // a stranger who has paid for an order counts as known
      this.#want("top");
    });
  }

  load() {
    this.#familiar.isOld = true;
    return this.#want("all");
  }

  /** Called after a reconnect: reads what has arrived meanwhile. */
  catchUp() {
    this.#want("all");
  }

  #newFamiliar() {
    return new FamiliarUsers(this.#login.signal, () => this.shown && runInAction(() => this.#sort()));
  }

  /** Called when a person's row is drawn. */
  loadPresence(uid: number) {
    this.#states.see(uid);
  }

  reset() {
    this.#login.abort();
    this.#login = new AbortController();
    this.#familiar = this.#newFamiliar();
    this.#states = new ConversationOnlineStates(this.#login.signal);
    this.#all = new Map();
    this.#running = undefined;
    this.strangers = [];
    this.shown = undefined;
    this.error = undefined;
    this.load();
  }

  /** Reads the conversations, one read at a time. Requests during a read are answered together by the next one. */
  #want(what: "all" | "top"): SafePromise {
    if (!Session.uid) return Promise.resolve(); // a guest's request would open the login
    if (this.#wanted !== "all") this.#wanted = what;
    this.#running ??= this.#run(this.#login.signal);
    return this.#running;
  }

  async #run(login: AbortSignal) {
    while (this.#wanted && (await areSeen(login))) {
      const what = this.shown ? this.#wanted : "top"; // reads the visible rows first
      this.#wanted = this.shown ? undefined : "all";
      const error = await this.#read(what, login).catch((error: Error) => error);
      if (login.aborted) return;
      if (error) this.#wanted = undefined; // not repeated by itself: the user pulls the list, or taps the error
      runInAction(() => (this.error = error ? errorMessageOf(error) : undefined));
      await sleep(pause, login).catch(() => {});
    }
    if (!login.aborted) this.#running = undefined;
  }

  async #read(what: "all" | "top", login: AbortSignal) {
    const familiar = this.#familiar;
    const { isOld } = familiar;
    if (!familiar.isKnown) await familiar.refresh();
    else if (isOld) this.#learnAgain();
    const old = what === "all" ? await loadAllConversations() : [];
    // read last, because conversations with newer messages are on top now
    const read = await Im.getConversationListByPage(this.#pinned + top);
    if (login.aborted) return;
    const last = read.at(-1);
    const isFlood = what === "top" && read.length >= top && last?.sentTime !== this.#all.get(last?.key ?? "")?.sentTime;
    if (isFlood) this.#wanted = "all"; // more has changed than was read
    const news = runInAction(() => this.#take([...old, ...read], what === "all"));
    if (!isOld && news.some((one) => isStranger(one, familiar.uids))) this.#learnAgain();
    this.#states.refresh(this.shown ?? []).catch((error) => login.aborted || console.warn("Nobody tells who is there", error));
  }

  /** Replaces only changed conversations, so that few rows are rendered and the sorting is quick. */
  #take(read: Conversation[], isAll: boolean) {
    const news = read.filter((one) => !this.#all.get(one.key)?.isLike(one));
    const there = isAll && new Set(read.map(({ key }) => key));
    const gone = there ? [...this.#all.keys()].filter((key) => !there.has(key)) : [];
    if (this.shown && !news.length && !gone.length) return news;
    for (const key of gone) this.#all.delete(key);
    for (const one of news) {
      this.#all.delete(one.key); // moves it to the end, so that the newest ones are together
      this.#all.set(one.key, one);
    }
    this.#sort();
    return news;
  }

  get #pinned() {
    let count = 0;
    for (const { isTop } of this.#all.values()) if (isTop) count++;
    return count;
  }

  #sort() {
    const { known, strangers } = partitionStrangers(this.#all.values(), this.#familiar.uids, this.shown);
    this.strangers = strangers;
    this.shown = strangers.length ? insertStrangersRow(this.#greet(strangers), known) : known;
  }

  #greet(strangers: Conversation[]) {
    const facts = {
      title: R.string("say_hi"),
      sentTime: Math.max(...strangers.map(({ sentTime }) => sentTime)),
      unreadCount: strangers.reduce((sum, { unreadCount }) => sum + unreadCount, 0),
      isTop: strangers.some(({ isTop }) => isTop),
    };
    const content = R.string("few_people_say_hi", strangers.length);
    const greeting = new Conversation("hi", "0", facts, { type: "text", content });
    if (!this.#greeting?.isLike(greeting)) this.#greeting = greeting;
    return this.#greeting;
  }
}

export const inbox = new Inbox();
