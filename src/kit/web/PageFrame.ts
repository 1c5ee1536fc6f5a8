import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { toInt } from "../../base/read";
import { XhrError, type XhrErrorCode } from "../../base/requests/XhrError";
import { coverFrame, uncoverFrame } from "../../toolkit/browserBack";
import { runAfter } from "../../toolkit/timers";
import { Query } from "../loading/Query";
import { FramedPage, type PageSource } from "./FramedPage";

const patience = 10_000;

/** `address`: where the page has led that was to be found. Without it there is another one to show. */
type Find = (signal: AbortSignal, address?: string) => Promise<PageSource>;

/** Web pages, one after the other: each is seen until the next one has something to show. */
export class PageFrame {
  readonly page: Query<FramedPage>;
  /** What is seen is not whole yet, or its user is on the way to another page. */
  loading = true;
  coming: FramedPage | undefined;
  readonly #find: Find;
  readonly #listener: (is: string, text: string) => void;

  /** `handleMessage` is told what the service's own pages say, and where they lead. */
  constructor(life: AbortSignal, find: Find, listener: (is: string, text: string) => void) {
    this.#find = find;
    this.#listener = listener;
    this.page = new Query(life, async (signal) => this.open(await find(signal), signal));
    makeAutoObservable(this, { page: false, coming: observableRef }, { autoBind: true });
  }

  get pages(): FramedPage[] {
    if (this.page.answer.is === "failed") return [];
    return [...new Set([this.page.value, this.coming])].filter((page) => page !== undefined);
  }

  /** Leads to what `find` gives now. */
  goOn() {
    this.loading = true;
    this.page.replace();
  }

  /** Nothing else comes: what is seen stays. */
  stay(): Promise<never> {
    this.loading = false;
    this.coming = this.page.value;
    return new Promise(() => {});
  }

  /** A frame has loaded something. */
  arrive(page: FramedPage) {
    if (page.wish && !page.hasLeft) return; // the page itself says when it is there
    if (page.hasLeft) {
      const step = coverFrame(page.isReturning);
      if (step && !page.isReturning) page.steps.push(step);
      page.isReturning = false;
      page.address = "";
      page.others++;
    }
    page.hasLeft = true; // whatever it loads from now on
    this.loading = false;
  }

  /** Past what a form has loaded in this frame, and then to pages before it. */
  private goBack(page: FramedPage, by: number) {
    const [step] = page.steps.splice(-by);
    if (!step) return this.#listener("back", `${by}`);
    page.isReturning = true;
    uncoverFrame(step);
  }

  /** Done as soon as there is something to see. */
  private open(place: PageSource, signal: AbortSignal): Promise<FramedPage> {
    return new Promise((done, fail) => {
      const page = new FramedPage(place, (is, text) => {
        if (is === "begun") done(page);
        else if (is === "elsewhere") done(this.#find(signal, text).then((place) => this.open(place, signal)));
        else if (is === "other") done(this.open({ src: text }, signal));
        else if (is === "failed") fail(new XhrError(text as XhrErrorCode));
        else if (is === "step") coverFrame();
        else if (is === "left") page.hasLeft = true;
        else if (is === "at") page.address = text;
        if (is === "back") return this.goBack(page, toInt(text));
        if (page === this.coming && (is === "loaded" || is === "left")) runInAction(() => (this.loading = is === "left"));
        this.#listener(is, text);
      });
      this.coming = page;
      if (!page.wish) return done(page);
      runAfter(patience, signal, () => fail(new XhrError("Timeout"))); // a frame does not tell that nobody answers
    });
  }
}
