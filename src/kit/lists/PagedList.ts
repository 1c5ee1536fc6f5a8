import { compareStructural, makeAutoObservable, observableRef, runInAction } from "mobx";
import type { SafePromise } from "../../toolkit/SafePromise";
import { anySignal } from "../../toolkit/signals";
import { showError } from "../dialogs/Toast";
import { failedState, type QueryState } from "../loading/Query";
import { endAtRepeatedPage, type LoadPage } from "./endAtRepeatedPage";

export interface PageOf<Row> {
  rows: Row[];
  /** There is a next page. */
  more: boolean;
  /** A first page that brings anew whatever was here: what it lacks is gone. */
  isWhole?: boolean;
}

/** A list that the service sends page by page. The newest wish ends the one before it. */
export class PagedList<Row extends object> {
  answer: QueryState<readonly Row[]> = { is: "loading" };
  /** Its reader has pulled it. */
  reloading = false;
  /** What stands behind the last row. */
  end: "more" | "loading" | "failed" | "last" = "last";
  readonly keyOf: (row: Row) => string | number;
  readonly #life: AbortSignal;
  readonly #load: LoadPage<Row>;
  /** The newest page that is here. */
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

  /** News for somebody who comes back: the rows behind the first page stay, or he would lose his place. */
  reload(): SafePromise;
  async reload() {
    if (this.answer.is === "failed") this.answer = { is: "loading" };
    const isFirst = this.answer.is === "loading";
    await this.#ask(1, (error) => isFirst && (this.answer = failedState(error)), this.rows);
  }

  /** Pulled by its reader, who is at its beginning: the list begins anew. `fail` tells him when it does not. */
  refresh(fail?: (error: Error) => unknown): SafePromise;
  async refresh(fail: (error: Error) => unknown = showError) {
    if (this.answer.is !== "ready") return this.reload();
    this.reloading = true;
    await this.#ask(1, fail);
  }

  /** Asks for the next page. Behind the last one something may stand by now. */
  more(): SafePromise;
  async more() {
    if (this.end === "loading") return;
    this.end = "loading";
    await this.#ask(this.#page + 1, () => (this.end = "failed"));
  }

  /** A row is gone. Those behind it moved up, so the last page is asked for again, or one of them would be missed. */
  remove(row: Row) {
    this.#request.abort(); // what was asked before would bring it back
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
      const isEnd = !rows.length; // whatever it says
      const more = answer.more && !isEnd;
      const keeps = more && !isWhole && behind.length > rows.length;
      this.#show(page > 1 ? [...this.rows, ...rows] : keeps ? [...rows, ...behind] : rows);
      // what is new above has moved rows from page to page: the last one that was here is asked for again
      this.#page = keeps ? Math.max(1, this.#page - 1) : isEnd ? page - 1 : page;
      this.end = more ? "more" : "last";
    });
  }

  /** Each row once, at its first place. One that did not change stays the same object, so nothing draws it anew. */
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
