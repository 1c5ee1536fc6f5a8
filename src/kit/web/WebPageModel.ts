/*
 * Keeps the web addresses that one screen has visited, and decides what a message of the shown
 * page does to them. A followed link or a step back edits the list and calls `frame.goOn()`, which
 * runs `find` again, and `find` opens the last address. Messages arrive at `handleMessage` through
 * the sequence. Those that call the app or set the title count only on a bridged screen.
 */
import { makeAutoObservable } from "mobx";
import { getManager } from "../../base/managers";
import { fromJson, toInt, toObject } from "../../base/read";
import { Session } from "../../base/session/Session";
import type { Entry } from "../../toolkit/PageStack";
import { BaseWebviewScreen, isWebAddress, openAppPage } from "./openWeb";
import { R } from "./R";
import { resolvePageSource } from "./resolvePageSource";
import { SchemeUrlHelper } from "./SchemeUrlHelper";
import { WebPageSequence } from "./WebPageSequence";

export interface WebPage {
  url: string;
  title?: string;
}

/**
 * Dotted names pass, as the page's script looks them up part by part from `window`: `app.onUser`
 * is one, `alert(1)` and an empty text are not.
 */
const isFunctionName = (text: string) => /^[A-Za-z_$][\w$]*(\.[A-Za-z_$][\w$]*)*$/.test(text);

/** Shows a web page, and then the pages that its links open. `bridged`: the service's pages may call the app. */
export class WebPageModel {
  title: string;
  readonly frame: WebPageSequence;
  /** Addresses of the pages so far. The last one is shown, or loading. */
  readonly #urls: string[];
  readonly #bridged: boolean;

  constructor({ url, title = "" }: WebPage, bridged: boolean, { life, close }: Pick<Entry, "life" | "close">) {
    this.title = title;
    this.#urls = [url];
    this.#bridged = bridged;
    // Has to come before `this.handleMessage` is passed on: `autoBind` ties it to the model, while
    // the sequence calls it as its own `#listener`.
    makeAutoObservable(this, { frame: false }, { autoBind: true });
    // `led` is the address that the opening page has redirected to, and goes before the list.
    // Without a place to open, the last address is dropped and the shown page stays, or the screen
    // closes if no address is left.
    const find = async (signal: AbortSignal, led?: string) => {
      const url = led ?? this.#urls.at(-1) ?? "";
      if (!isWebAddress(url)) throw new Error(R.string("base_web_wrong_address"));
      const place = await resolvePageSource(url, bridged, signal, led !== undefined);
      if (place) return place;
      this.#urls.pop();
      if (!this.#urls.length) close();
      return this.frame.stay();
    };
    this.frame = new WebPageSequence(life, find, this.handleMessage);
  }

  handleMessage(is: string, text: string) {
    if (is === "link") this.follow(text);
    else if (is === "back") this.goBack(toInt(text));
    else if (is === "loaded" && this.#bridged) this.title = text;
    else if (is === "proxy" && this.#bridged) this.#obey(text);
  }

  private follow(url: string) {
    if (this.#bridged && url.startsWith("quorin://showCommonWebScreen")) return this.#obey(url);
    if ((this.#bridged && SchemeUrlHelper.checkSchemeUrlAndGo(url)) || !isWebAddress(url)) return;
    if (openAppPage(url)) return;
    // The iframe may have moved on by itself, so its present address is kept first. With [A] in
    // the list, B shown and a link to C, the list becomes [A, B, C], and one step back leads to B.
    for (const next of [this.frame.page.value?.address, url]) if (next && next !== this.#urls.at(-1)) this.#urls.push(next);
    this.frame.goOn();
  }

  /** Goes back by some pages, when a page itself goes back in its history. */
  private goBack(by: number) {
    // With three addresses, going back by 2 leaves the first one, and going back by 3 does
    // nothing.
    if (by >= this.#urls.length) return;
    this.#urls.splice(-by);
    this.frame.goOn();
  }

  /** Runs a method that a page has called by `quorin://METHOD?cb=FUNCTION&param=JSON`. */
  #obey(message: string) {
    const [, method = "", query] = /^quorin:\/\/([^?]*)\?(.*)$/s.exec(message) ?? [];
    const fields = new URLSearchParams(query);
    const data = toObject(fromJson(fields.get("param") ?? ""));
    const text = (key: string) => (typeof data[key] === "string" ? data[key] : undefined);
    const methods: Record<string, () => unknown> = {
      setTitle: () => (this.title = text("title") ?? this.title),
      getUserInfo: () => this.#answer(fields.get("cb") ?? "", { uid: Session.uid, token: Session.token ?? "" }),
      showVipMall: () => getManager("vip").show(),
      showRank: () => text("type") && getManager("rank").showRank(text("type") ?? ""),
      showImageScreen: () => toInt(data.uid) && getManager("personaldata").openImageScreen(toInt(data.uid)),
      shareDirect: () =>
        text("type") && getManager("settings").shareDirect(Session.uid, text("type") ?? "", { tp: toInt(data.tp) }),
      showCommonWebScreen: () => isWebAddress(text("url") ?? "") && BaseWebviewScreen.show({ url: text("url") ?? "" }),
    };
    // Only the object's own keys count, or a page could call inherited ones such as `toString`.
    if (Object.hasOwn(methods, method)) methods[method]?.();
  }

  #answer(callback: string, value: unknown) {
    if (isFunctionName(callback)) this.frame.page.value?.tell({ callback, value });
  }
}
