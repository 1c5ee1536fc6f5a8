import { makeAutoObservable } from "mobx";
import { getManager } from "../../base/managers";
import { R } from "../../base/R";
import { fromJson, toInt, toMap, toText } from "../../base/read";
import { Session } from "../../base/session/Session";
import { Loaded } from "../loading/Loaded";
import { loadPage, type Page } from "./loadPage";
import { BaseWebviewScreen, isWebAddress } from "./openWeb";
import { SchemeUrlHelper } from "./SchemeUrlHelper";

export interface WebPage {
  url: string;
  title?: string;
}

const isFunctionName = (text: string) => /^[A-Za-z_$][\w$]*(\.[A-Za-z_$][\w$]*)*$/.test(text);

/** A web page in a frame. One of the service's own may speak to the app; the others cannot reach it. */
export class WebPageModel {
  title: string;
  url: string;
  /** A tap on a link, or the frame itself, is still on its way to a page. */
  loading = true;
  readonly page: Loaded<Page>;
  #port: MessagePort | undefined;

  constructor({ url, title = "" }: WebPage, bridged: boolean, life: AbortSignal) {
    this.title = title;
    this.url = url;
    this.page = new Loaded(life, async (signal) => {
      if (!isWebAddress(this.url)) throw new Error(R.string("base_web_wrong_address"));
      return loadPage(this.url, bridged, signal);
    });
    makeAutoObservable(this, { page: false }, { autoBind: true });
    life.addEventListener("abort", () => this.#port?.close(), { once: true });
  }

  arrive() {
    this.loading = false;
  }

  /** The first word of a frame. Only the page that we prepared knows the key; a page that took its place does not. */
  connect({ data, ports: [port] }: MessageEvent) {
    const page = this.page.value;
    if (!port || !page || !("key" in page) || data !== page.key) return;
    this.#port?.close();
    this.#port = port;
    port.onmessage = ({ data }) => this.hear(toMap(data));
  }

  hear({ is, text }: Record<string, unknown>) {
    const words = toText(text);
    if (is === "title") this.title = words;
    else if (is === "proxy") this.#obey(words);
    else if (is === "link") this.follow(words);
  }

  /** A tap on a link. */
  follow(url: string) {
    if (url.startsWith("quorin://showCommonWebScreen")) return this.#obey(url);
    if (SchemeUrlHelper.checkSchemeUrlAndGo(url) || !isWebAddress(url)) return;
    this.url = url;
    this.loading = true;
    this.page.replace();
  }

  /** `quorin://METHOD?cb=FUNCTION&param=JSON` */
  #obey(message: string) {
    const [, method = "", query] = /^quorin:\/\/([^?]*)\?(.*)$/s.exec(message) ?? [];
    const fields = new URLSearchParams(query);
    const data = toMap(fromJson(fields.get("param") ?? ""));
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
    if (Object.hasOwn(methods, method)) methods[method]?.();
  }

  #answer(callback: string, value: unknown) {
    if (isFunctionName(callback)) this.#port?.postMessage({ callback, value });
  }
}
