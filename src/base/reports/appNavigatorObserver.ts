import { reaction } from "mobx";
import type { Stopwatch } from "../../device/Clock";
import type { Entry, PageStack } from "../../toolkit/PageStack";
import { clock } from "../clock";
import { eventCenter } from "../events";
import { Util } from "../phone/Util";
import { toObject } from "../read";
import { reportEvent } from "./reports";

declare module "../events" {
  /** The data of these events is a page's name, the first part of its route. */
  interface EventMap {
    /** This page was covered by another one. */
    "Navigator.Page.Push": string;
    /** This page was removed from the stack, at any position. */
    "Navigator.Page.Remove": string;
    /** The page or dialog above this page was closed. */
    "Navigator.Page.Pop": string;
    /** The user swipes away the page above this one. */
    "Navigator.Gesture.Start": string;
    "Navigator.Gesture.Stop": undefined;
  }
}

type Id = string | number | null;

/** A page as the `view` report names it. `vid`: the id of the person, chat or room that it shows. */
interface Sight {
  of: object;
  name: string;
  vid: Id;
}

const elsewhere: Sight = { of: {}, name: "Unknown", vid: null };
const shownBy: Record<string, string> = { Image: "uid", UserChat: "targetId", Room: "rid" };

const secondsSince = (begin: Stopwatch | undefined) => Math.round((begin?.atMost() ?? 0) / 1000);
const isPage = (entry: Entry | undefined): entry is Entry => entry?.screen.kind === "page";
const getPageName = ({ name }: Entry) => `/${name.split("/")[1] ?? ""}`;

function sightOf(entry: Entry): Sight {
  if (!isPage(entry)) return { of: entry, name: "Unknown", vid: 0 };
  const name = getPageName(entry).replace(/^\/(.?)/, (_, first: string) => first.toUpperCase()) || "Boot";
  const key = shownBy[name];
  const vid = key ? ((toObject(entry.args)[key] as Id | undefined) ?? null) : 0;
  return { of: entry, name: name === "Room" ? "ChatRoomDisplay" : name, vid };
}

/** Tells the app and the service's log which pages the user visits. */
class AppNavigatorObserver {
  #stack: PageStack | undefined;
  /** By page: since when the user has looked at it. */
  #since = new WeakMap<object, Stopwatch>();
  #tabs = new WeakMap<object, number>();

  watch(stack: PageStack) {
    this.#stack = stack;
    reaction(
      () => stack.entries,
      (entries, before) => this.#follow(entries, before),
    );
    reaction(
      () => stack.pulled,
      (pulled) => {
        const below = stack.entries.findLast((entry) => isPage(entry) && entry !== pulled);
        if (!pulled) eventCenter.emit("Navigator.Gesture.Stop");
        else if (below) eventCenter.emit("Navigator.Gesture.Start", getPageName(below));
      },
    );
    reaction(
      () => Util.isAppActive,
      (active) => {
        const page = this.#page && { ...sightOf(this.#page), vid: null };
        if (!page || !this.#since.has(page.of)) return;
        if (active) this.#look(page, elsewhere);
        else this.#look(elsewhere, page);
      },
    );
  }

  /** The URLs of the open pages, the lowest first. */
  get #history() {
    return (this.#stack?.entries ?? []).filter(isPage).map(({ screen, args, name }) => screen.link?.(args) ?? name);
  }
  get #page() {
    return this.#stack?.page;
  }
  getIndex = (test: (address: string) => boolean) => this.#history.findIndex(test);
  getLast = () => this.#history.at(-1) ?? "";
  length = () => this.#history.length;

  #follow(entries: readonly Entry[], before: readonly Entry[]) {
    const [top, last] = [entries.at(-1), before.at(-1)];
    for (const entry of before) {
      if (isPage(entry) && entry.ended) eventCenter.emit("Navigator.Page.Remove", getPageName(entry));
    }
    if (!isPage(top) || !last || top === last) return;
    if (before.includes(top)) eventCenter.emit("Navigator.Page.Pop", getPageName(top));
    else if (isPage(last) && !last.ended) eventCenter.emit("Navigator.Page.Push", getPageName(last));
    else if (!last.ended) return; // a page over a dialog that stays open is not reported as a view
    this.#look(sightOf(top), sightOf(last));
  }

  #look(at: Sight, from: Sight) {
    const dur = secondsSince(this.#since.get(from.of));
    this.#since.set(at.of, clock.start());
    reportEvent("view", { vpg: this.#nameOf(at), vref: this.#nameOf(from), dur, vid: at.vid, vrefid: from.vid });
  }

  #nameOf({ of, name }: Sight, tab = this.#tabs.get(of) ?? 0) {
    return tab > 0 ? `${name}Tab${tab}` : tab < 0 ? "Unknown" : name;
  }

  /** Called by the main page when the user taps a tab. */
  onTabIndexChange(index: number, before: number) {
    const page = this.#page && sightOf(this.#page);
    if (!page) return;
    this.#tabs.set(page.of, index);
    const since = this.#since.get(page.of);
    if (since === undefined) return;
    this.#since.set(page.of, clock.start());
    const names = { vpg: this.#nameOf(page, index), vref: this.#nameOf(page, before) };
    reportEvent("view", { ...names, dur: secondsSince(since), vid: 0 });
  }

  /** `origin`: where the user opened the room. */
  trackRoomOrigin(origin: string, { vid = null }: { vid?: Id } = {}) {
    reportEvent("viewroom", { vpg: "room", vref: origin, vid });
  }
}

export const appNavigatorObserver = new AppNavigatorObserver();
