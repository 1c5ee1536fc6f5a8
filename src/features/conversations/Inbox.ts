import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { eventCenter } from "../../base/events";
import { Config } from "../../base/phone/Config";
import { fromJson, toInt, toList } from "../../base/read";
import { Session } from "../../base/session/Session";
import { CachedNames } from "../../link/CachedNames";
import { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";
import { states } from "../../link/States";
import { loadStates } from "../../link/statesApi";
import { after, paced, sleep } from "../../toolkit/timers";
import { loadFamiliar } from "./conversationsApi";
import { fold, insert, isStranger } from "./fold";
import { R } from "./R";

declare module "../../base/phone/Config" {
  interface Settings {
    /** Whom an account knows, as JSON. */
    [familiar: `message.familiar.${number}`]: string;
  }
}

/** A message changes only what stands on top: so many rows are read then. */
const top = 50;
/** All are read in pages, or thousands would hold up a frame. */
const page = 400;
/** Whose state is asked for again and again. */
const watched = 100;
const pause = 250;
const statesEvery = 15_000;
/** So long a device without any messages waits for the first ones. */
const longestWait = 8000;

const unknown = new Set<number>();

/** A flood of messages brings a new row with each: their people are asked for together. */
const askUnknown = paced(2000, new AbortController().signal, async () => {
  await sleep(300);
  const uids = [...unknown];
  unknown.clear();
  await loadStates(uids).catch(() => {});
});

/** All conversations of the user, for every screen that lists them. */
class Inbox {
  /** Undefined until the device has told. */
  shown: Conversation[] | undefined = undefined;
  strangers: Conversation[] = [];
  /** The device has all that was sent, or nobody can tell. Until then there is no saying that nobody wrote. */
  isUpToDate = false;
  /** What the last load failed with. */
  error: Error | undefined = undefined;
  #greeting: Conversation | undefined;
  #all = new Map<string, Conversation>();
  /** Undefined until somebody has told. */
  #familiar: ReadonlySet<number> | undefined;
  /** They may be others by now. */
  #isFamiliarOld = true;
  #wanted: "all" | "top" | undefined;
  #running: Promise<void> | undefined;
  #statesAt = Number.NEGATIVE_INFINITY;
  /** Ends with the login. */
  #login = new AbortController();
  /** Whom the user has followed or written to since is no stranger any more. */
  readonly #learnAgain = paced(1000, new AbortController().signal, () => this.#learnFamiliar(this.#login.signal));

  constructor() {
    makeAutoObservable(this, { shown: observableRef, strangers: observableRef, error: observableRef }, { autoBind: true });
    reaction(() => Session.uid, this.reset);
    this.#waitForFirst();
    eventCenter.addListener("im.unread.changed", ({ left }) => toInt(left) === 0 && this.#want("top"));
    eventCenter.addListener("im.message.sent", () => this.#want("top"));
    eventCenter.addListener("im.message.recall", () => this.#want("all"));
    eventCenter.addListener("im.unread.clearall", this.load);
  }

  load() {
    this.#isFamiliarOld = true;
    return this.#want("all");
  }

  /** The line stands, and brought what came meanwhile. */
  catchUp() {
    this.isUpToDate = true;
    this.#want("all");
  }

  #waitForFirst() {
    after(longestWait, this.#login.signal, () => runInAction(() => (this.isUpToDate = true)));
  }

  /** This row is drawn. Of those far down nobody has asked yet who is there. */
  see(uid: number) {
    if (!(this.#statesAt > 0) || states.of(uid)) return;
    unknown.add(uid);
    askUnknown();
  }

  reset() {
    this.#login.abort();
    this.#login = new AbortController();
    this.#all = new Map();
    this.#familiar = undefined;
    this.#statesAt = Number.NEGATIVE_INFINITY;
    this.#running = undefined;
    this.strangers = [];
    this.shown = undefined;
    this.isUpToDate = false;
    this.#waitForFirst();
    this.load();
  }

  /** One load at a time. What is wanted meanwhile comes with the next one, however often it is wanted. */
  #want(what: "all" | "top"): Promise<void> {
    if (!Session.uid) return Promise.resolve(); // a guest's question would bring the login
    if (this.#wanted !== "all") this.#wanted = what;
    this.#running ??= this.#run(this.#login.signal);
    return this.#running;
  }

  async #run(login: AbortSignal) {
    while (this.#wanted && !login.aborted) {
      const what = this.shown ? this.#wanted : "top"; // what a screen can show comes first
      this.#wanted = this.shown ? undefined : "all";
      const error = await this.#read(what, login).catch((error: Error) => error);
      if (login.aborted) return;
      if (error) this.#wanted = undefined; // whoever waits tries again
      runInAction(() => (this.error = error ?? undefined));
      await sleep(pause, login).catch(() => {});
    }
    if (!login.aborted) this.#running = undefined;
  }

  async #read(what: "all" | "top", login: AbortSignal) {
    const learnt = this.#isFamiliarOld || !this.#familiar ? this.#learnFamiliar(login) : undefined;
    if (!this.#familiar) await learnt;
    const old = what === "all" ? await this.#readAll() : [];
    const read = await Im.getConversationListByPage(this.#pinned + top); // who wrote meanwhile stands on top now
    if (login.aborted) return;
    const last = read.at(-1);
    const isFlood = what === "top" && read.length >= top && last?.sentTime !== this.#all.get(last?.key ?? "")?.sentTime;
    if (isFlood) this.#wanted = "all"; // more has changed than was read
    const news = runInAction(() => this.#take([...old, ...read], what === "all"));
    if (!learnt && news.some((one) => isStranger(one, this.#familiar ?? new Set()))) this.#learnAgain();
    await learnt;
    if (login.aborted) return;
    this.#loadStates(login).catch((error) => login.aborted || console.warn("Nobody tells who is there", error));
  }

  async #readAll() {
    const all = new Map<string, Conversation>();
    for (let count = page, before = 0; ; ) {
      const read = await Im.getConversationListByPage(count, before);
      const known = all.size;
      for (const one of read) all.set(one.key, one);
      const last = read.at(-1);
      if (!last || all.size === known) return [...all.values()];
      if (last.isTop)
        count *= 2; // a time leads past the unpinned ones alone
      else before = last.sentTime + 1; // others may be of the same moment
    }
  }

  /** What has not changed stays the same: then little is drawn and hardly anything sorted. */
  #take(read: Conversation[], isAll: boolean) {
    const news = read.filter((one) => !this.#all.get(one.key)?.isLike(one));
    const there = isAll && new Set(read.map(({ key }) => key));
    const gone = there ? [...this.#all.keys()].filter((key) => !there.has(key)) : [];
    if (this.shown && !news.length && !gone.length) return news;
    for (const key of gone) this.#all.delete(key);
    for (const one of news) {
      this.#all.delete(one.key); // the newest ones stand together, at the end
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
    const { known, strangers } = fold(this.#all.values(), this.#familiar ?? new Set());
    this.strangers = strangers;
    this.shown = strangers.length ? insert(this.#greet(strangers), known) : known;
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

  /** Until the service answers those count whom this account knew the last time. */
  async #learnFamiliar(login: AbortSignal) {
    const key = `message.familiar.${Session.uid}` as const;
    const last = Config.get(key);
    if (last) this.#familiar ??= new Set(toList(fromJson(last)).map((uid) => toInt(uid)));
    this.#isFamiliarOld = false;
    const uids = await loadFamiliar(login).catch(() => undefined);
    if (!uids) this.#isFamiliarOld = true;
    if (login.aborted || !uids || JSON.stringify(uids) === last) return;
    this.#familiar = new Set(uids);
    if (this.shown) runInAction(() => this.#sort());
    await Config.set(key, JSON.stringify(uids));
  }

  async #loadStates(login: AbortSignal) {
    if (performance.now() - this.#statesAt < statesEvery) return;
    const people = (this.shown ?? []).slice(0, watched).filter(({ type }) => type === "private");
    if (!people.length) return;
    this.#statesAt = performance.now();
    const { names } = await loadStates(
      people.map(({ targetId }) => toInt(targetId)),
      login,
    );
    if (login.aborted) return;
    for (const name of names) await CachedNames.instance.set(name);
  }
}

export const inbox = new Inbox();
