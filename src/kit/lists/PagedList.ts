import { compareStructural, makeAutoObservable, observableRef, runInAction } from "mobx";
import { anySignal } from "../../toolkit/anySignal";
import type { SafePromise } from "../../toolkit/SafePromise";
import { showError } from "../dialogs/Toast";
import { failedState, type QueryState } from "../loading/Query";
import { endAtRepeatedPage, type LoadPage } from "./endAtRepeatedPage";

export interface PageOf<Row> {
  rows: Row[];
  /** Whether there is a next page. */
  more: boolean;
  /** Set for a first page that holds the whole list: rows that it lacks are gone. */
  isWhole?: boolean;
}

/** A list that is loaded page by page. A new request aborts the one before it. */
export class PagedList<Row extends object> {
  answer: QueryState<readonly Row[]> = { is: "loading" };
  /** Whether the list refreshes because the user has pulled it. */
  reloading = false;
  /** What is shown below the last row. */
  end: "more" | "loading" | "failed" | "last" = "last";
  readonly keyOf: (row: Row) => string | number;
  readonly #life: AbortSignal;
  readonly #load: LoadPage<Row>;
  /** Number of the last page that was loaded. */
  #page = 0;
  #request = new AbortController();

  constructor(life: AbortSignal, load: LoadPage<Row>, keyOf: (row: Row) => string | number) {
    this.#life = life;
    this.#load = endAtRepeatedPage(load, keyOf);
    this.keyOf = keyOf;
    makeAutoObservable(this, { answer: observableRef, keyOf: false }, { autoBind: true });
    this.reload();
  }

  get rows(): readonly Row[] {
    return this.answer.is === "ready" ? this.answer.value : [];
  }

  /** Loads the first page again, for a user who comes back. Rows after it stay, or he would lose his place. */
  reload(): SafePromise;
  async reload() {
    if (this.answer.is === "failed") this.answer = { is: "loading" };
    const isFirst = this.answer.is === "loading";
    await this.#ask(1, (error) => isFirst && (this.answer = failedState(error)), this.rows);
  }

  /** Starts the list again after a pull to refresh. A failure keeps the rows, and is passed to `fail`. */
  refresh(fail?: (error: Error) => unknown): SafePromise;
  async refresh(fail: (error: Error) => unknown = showError) {
    if (this.answer.is !== "ready") return this.reload();
    this.reloading = true;
    await this.#ask(1, fail);
  }

  /** Loads the next page. Works after the last one, too, as there may be new rows by now. */
  more(): SafePromise;
  async more() {
    if (this.end === "loading") return;
    this.end = "loading";
    await this.#ask(this.#page + 1, () => (this.end = "failed"));
  }

  /** Removes a row. Later rows move up by one, so the last page is loaded again, or one would be missed. */
  remove(row: Row) {
    this.#request.abort(); // an earlier request would bring the row back
    this.reloading = false;
    this.#show(this.rows.filter((other) => other !== row));
    if (this.end === "last") return;
    this.#page = Math.max(0, this.#page - 1);
    this.end = "more";
  }

  async #ask(page: number, fail: (error: Error) => unknown, behind: readonly Row[] = []) {
    this.#request.abort();
    this.#request = new AbortController();
    const signal = anySignal(this.#life, this.#request.signal);
    const answer = await this.#load(page, signal).catch((error: Error) => error);
    if (signal.aborted) return;
    runInAction(() => {
      this.reloading = false;
      if (answer instanceof Error) {
        if (this.end === "loading") this.end = "more";
        return void fail(answer);
      }
      const { rows, isWhole } = answer;
      const isEnd = !rows.length; // an empty page ends the list, whatever `more` says
      const more = answer.more && !isEnd;
      const keeps = more && !isWhole && behind.length > rows.length;
      this.#show(page > 1 ? [...this.rows, ...rows] : keeps ? [...rows, ...behind] : rows);
      // new rows at the top have moved others to later pages, so the last loaded page is requested again
      this.#page = keeps ? Math.max(1, this.#page - 1) : isEnd ? page - 1 : page;
      this.end = more ? "more" : "last";
    });
  }

  /** Shows each row once. An unchanged row stays the same object, so that it is not drawn again. */
  #show(rows: readonly Row[]) {
    const known = new Map(this.rows.map((row) => [this.keyOf(row), row]));
    const shown = new Map<string | number, Row>();
    for (const row of rows) {
      const key = this.keyOf(row);
      const old = known.get(key);
      if (!shown.has(key)) shown.set(key, old && compareStructural(old, row) ? old : row);
    }
    this.answer = { is: "ready", value: [...shown.values()] };
  }
}
