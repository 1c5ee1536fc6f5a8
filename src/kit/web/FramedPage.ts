import { makeObservable, observable } from "mobx";
import { System } from "../../base/phone/System";
import { toObject, toText } from "../../base/read";
import type { FrameStep } from "../../toolkit/browserBack";

/** A page of the service, as `public/web/frame.html` is asked to open it. */
export interface FrameRequest {
  url: string;
  /** Of the first request; no later one has them. */
  headers?: Record<string, string>;
  /** The page itself, where it is here already. */
  html?: string;
  /** It may call the app. */
  bridged?: boolean;
  /** Ways that the app goes in place of the browser, as `https:`. */
  schemes: string[];
  /** The app also goes where its forms send something. */
  forms?: boolean;
}

/** Anywhere else a page has nothing but its address. */
export type PageSource = FrameRequest | { src: string };

/** Opens the service's pages at their own host, where they have an address, storage, cookies and a history. */
export const frameHostUrl = () => `${System.webDomain}web/frame.html`;

type Hear = (is: string, text: string) => void;

let count = 0;

/** A page in a frame of its own. */
export class FramedPage {
  readonly id = ++count;
  readonly wish: FrameRequest | undefined;
  readonly src: string;
  /** The frame has gone on by itself: what it loads next is another page. */
  hasLeft = false;
  /** So many others it has shown since. */
  others = 0;
  /** Of the one that is seen, if a way back may lead there. */
  address = "";
  /** Those that lie between what it shows and what it began with. */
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

  /** The frame's first word. Only the pages' own host may read the wish: the login's token is in it. */
  connect(word: MessageEvent) {
    if (this.wish && !this.#port) this.#answer(word, this.wish);
  }

  /** The first word of a frame that reaches into ours, the one at this place of all, where the pages' host shows another page. */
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
