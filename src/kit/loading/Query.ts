import { makeAutoObservable, observable, runInAction } from "mobx";
import { isRefusal } from "../../base/requests/XhrError";
import { errorMessageOf } from "../../base/words/errorMessageOf";
import type { SafePromise } from "../../toolkit/SafePromise";
import { anySignal } from "../../toolkit/signals";
import { showError } from "../dialogs/Toast";

export type QueryState<T> = { is: "loading" } | { is: "failed"; text: string } | { is: "ready"; value: T };

export const failedState = (error: Error) => ({ is: "failed" as const, text: errorMessageOf(error) });

/** An answer of the service as a screen shows it. The newest request wins; after the page's end none answers. */
export class Query<T> {
  readonly #answer = observable.box<QueryState<T>>({ is: "loading" }, { deep: false });
  /** A pull is on its way. */
  reloading = false;
  readonly #life: AbortSignal;
  readonly #ask: (signal: AbortSignal) => Promise<T>;
  #request = new AbortController();
  /** Asks once more what is being asked now. */
  #again: (() => SafePromise) | undefined;
  #isSketch: boolean;
  #otherwise: T | undefined;

  /** `known` is shown until the first answer is here. A mere sketch goes when that fails: it must not pass for the whole. */
  constructor(life: AbortSignal, ask: (signal: AbortSignal) => Promise<T>, known?: T, isSketch = false) {
    this.#life = life;
    this.#ask = ask;
    this.#isSketch = isSketch;
    if (known !== undefined) this.#show(known);
    makeAutoObservable(this, {}, { autoBind: true });
    if (known === undefined || isSketch) this.reload();
    else this.#load(showError); // nobody has pulled
  }

  /** For a page that serves without an answer, too: its reader is told why there is none, and finds this. */
  orElse(otherwise: T) {
    this.#otherwise = otherwise;
    return this;
  }

  get answer() {
    return this.#answer.get();
  }

  get value(): T | undefined {
    return this.answer.is === "ready" ? this.answer.value : undefined;
  }

  /** The same question again. What is shown stays until it is answered: a broken line takes nothing away, only a refusal does. */
  reload(): SafePromise;
  async reload() {
    const isKept = this.answer.is === "ready" && !this.#isSketch;
    if (this.answer.is === "failed") this.#answer.set({ is: "loading" });
    await this.#load((error) => (isKept && !isRefusal(error)) || this.#giveUp(error));
  }

  #show(value: T) {
    this.#answer.set({ is: "ready", value });
  }

  #giveUp(error: Error) {
    if (this.#otherwise === undefined) return this.#answer.set(failedState(error));
    showError(error);
    if (this.answer.is !== "ready") this.#show(this.#otherwise);
  }

  /** Another question: without its answer, what is shown would be wrong. */
  replace(): SafePromise;
  async replace() {
    await this.#load((error) => this.#answer.set(failedState(error)));
  }

  /** What the service has agreed to. An answer that was asked for before would undo it, so that question is asked anew. */
  change(edit: (value: T) => T) {
    if (this.answer.is !== "ready") return;
    this.#show(edit(this.answer.value));
    this.#again?.();
  }

  /** Pulled by its reader: a failure takes nothing from him. */
  refresh(): SafePromise;
  async refresh() {
    if (this.answer.is !== "ready") return this.reload();
    this.reloading = true;
    await this.#load(showError);
  }

  /** Awaits what changes it at the service. A failed step may have been taken, and only its answer got lost: it is asked for anew. */
  async checked<Given>(step: Promise<Given>): Promise<Given> {
    try {
      return await step;
    } catch (error) {
      this.refresh();
      throw error;
    }
  }

  #load(fail: (error: Error) => unknown): SafePromise;
  async #load(fail: (error: Error) => unknown) {
    this.#request.abort();
    this.#request = new AbortController();
    this.#again = () => this.#load(fail);
    const signal = anySignal(this.#life, this.#request.signal);
    const settle = await this.#ask(signal).then(
      (value) => () => {
        this.#show(value);
        this.#isSketch = false;
      },
      (error: Error) => () => fail(error),
    );
    if (signal.aborted) return;
    this.#again = undefined;
    runInAction(() => {
      this.reloading = false;
      settle();
    });
  }
}
