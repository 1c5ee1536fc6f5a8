import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { toInt } from "../../base/read";
import { XhrError, type XhrErrorCode } from "../../base/requests/XhrError";
import { guardFrameStep, revertFrameStep } from "../../toolkit/browserHistory";
import { runAfter } from "../../toolkit/timers";
import { Query } from "../loading/Query";
import { IframePage, type PageSource } from "./IframePage";

const openTimeout = 10_000;

/** Finds the page to show next. `address`: set if the page that was being opened has redirected there. */
type Find = (signal: AbortSignal, address?: string) => Promise<PageSource>;

/** Web pages, one after the other. Each is shown until the next one has something to show. */
export class WebPageSequence {
  readonly page: Query<IframePage>;
  /** Whether the shown page is not complete yet, or the next one is loading. */
  loading = true;
  coming: IframePage | undefined;
  readonly #find: Find;
  readonly #listener: (is: string, text: string) => void;

  /** `listener` gets the messages of the service's own pages, and the links that they open. */
  constructor(life: AbortSignal, find: Find, listener: (is: string, text: string) => void) {
    this.#find = find;
    this.#listener = listener;
    this.page = new Query(life, async (signal) => this.open(await find(signal), signal));
    makeAutoObservable(this, { page: false, coming: observableRef }, { autoBind: true });
  }

  get pages(): IframePage[] {
    if (this.page.answer.is === "failed") return [];
    return [...new Set([this.page.value, this.coming])].filter((page) => page !== undefined);
  }

  /** Calls `find` again, and opens the page that it returns. */
  goOn() {
    this.loading = true;
    this.page.replace();
  }

  /** Keeps the shown page. Called by `find` if there is nothing else to open. */
  stay(): Promise<never> {
    this.loading = false;
    this.coming = this.page.value;
    return new Promise(() => {});
  }

  /** Called when an iframe has loaded a page. */
  arrive(page: IframePage) {
    if (page.wish && !page.hasLeft) return; // the page itself reports when it has loaded
    if (page.hasLeft) {
      const step = guardFrameStep(page.isReturning);
      if (step && !page.isReturning) page.steps.push(step);
      page.isReturning = false;
      page.address = "";
      page.others++;
    }
    page.hasLeft = true; // the next page that this iframe loads is another one
    this.loading = false;
  }

  /** Goes back past the pages that this iframe has loaded by itself, and then to earlier pages. */
  private goBack(page: IframePage, by: number) {
    const [step] = page.steps.splice(-by);
    if (!step) return this.#listener("back", `${by}`);
    page.isReturning = true;
    revertFrameStep(step);
  }

  /** Opens a page in a new iframe. Resolves as soon as there is something to see. */
  private open(place: PageSource, signal: AbortSignal): Promise<IframePage> {
    return new Promise((done, fail) => {
      const page = new IframePage(place, (is, text) => {
        if (is === "begun") done(page);
        else if (is === "elsewhere") done(this.#find(signal, text).then((place) => this.open(place, signal)));
        else if (is === "other") done(this.open({ src: text }, signal));
        else if (is === "failed") fail(new XhrError(text as XhrErrorCode));
        else if (is === "step") guardFrameStep();
        else if (is === "left") page.hasLeft = true;
        else if (is === "at") page.address = text;
        if (is === "back") return this.goBack(page, toInt(text));
        if (page === this.coming && (is === "loaded" || is === "left")) runInAction(() => (this.loading = is === "left"));
        this.#listener(is, text);
      });
      this.coming = page;
      if (!page.wish) return done(page);
      // an iframe does not report a service that never responds
      runAfter(openTimeout, signal, () => fail(new XhrError("Timeout")));
    });
  }
}
