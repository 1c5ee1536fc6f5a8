import { makeObservable, observable } from "mobx";
import { System } from "../../base/phone/System";
import { toObject, toText } from "../../base/read";
import type { FrameStep } from "../../toolkit/browserHistory";

/** A page of the service, as passed to `public/web/frame.html`, which opens it. */
export interface FrameRequest {
  url: string;
  /** Headers of the first request. Later ones have none of them. */
  headers?: Record<string, string>;
  /** The page itself, if it has been fetched already. */
  html?: string;
  /** Whether the page may call the app. */
  bridged?: boolean;
  /** Schemes of links that the app opens in place of the browser, such as `https:`. */
  schemes: string[];
  /** Whether the app, not the iframe, also opens the targets of the page's forms. */
  forms?: boolean;
}

/** A page of the service, or just the address of any other page. */
export type PageSource = FrameRequest | { src: string };

/** Opens the service's pages at their own host, with an address, storage, cookies and a history. */
export const frameHostUrl = () => `${System.webDomain}web/frame.html`;

type Hear = (is: string, text: string) => void;

let count = 0;

/** A web page in an iframe of its own. */
export class IframePage {
  readonly id = ++count;
  readonly wish: FrameRequest | undefined;
  readonly src: string;
  /** Whether the next page that loads in this iframe is another one, such as the target of a link. */
  hasLeft = false;
  /** Number of other pages that this iframe has loaded after this one. */
  others = 0;
  /** Address of the shown page, if going back in the history may lead there. */
  address = "";
  /** History entries of this iframe, from its first page to the one that it shows now. */
  readonly steps: FrameStep[] = [];
  isReturning = false;
  readonly #listener: Hear;
  #port: MessagePort | undefined;

  constructor(place: PageSource, listener: Hear) {
    this.wish = "src" in place ? undefined : place;
    this.src = "src" in place ? place.src : frameHostUrl();
    this.#listener = listener;
    makeObservable(this, { others: observable });
  }

  /** Tells the iframe which page to open, once it asks. Only on the pages' own host, because the headers have the login token. */
  connect(word: MessageEvent) {
    if (this.wish && !this.#port) this.#answer(word, this.wish);
  }

  /**
   * Answers a helper iframe, which connects a later page without
   * our script. `frame`: index of that page's iframe in the window.
   */
  connectOther(word: MessageEvent, frame: number) {
    if (!this.wish) return;
    const { bridged, schemes, forms } = this.wish;
    this.#answer(word, { frame, bridged, schemes, forms });
  }

  #answer({ data, origin, source }: MessageEvent, wish: object) {
    if (data !== "frame" || origin !== new URL(this.src).origin) return;
    const { port1, port2 } = new MessageChannel();
    this.#port = port1;
    port1.onmessage = ({ data }) => {
      const { is, text } = toObject(data);
      this.#listener(toText(is), toText(text));
    };
    (source as Window).postMessage(wish, origin, [port2]);
  }

  tell(words: unknown) {
    this.#port?.postMessage(words);
  }
}
