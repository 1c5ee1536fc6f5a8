import { makeAutoObservable, observable, runInAction } from "mobx";
import { isRefusal } from "../../base/requests/XhrError";
import { errorMessageOf } from "../../base/words/errorMessageOf";
import { anySignal } from "../../toolkit/anySignal";
import type { SafePromise } from "../../toolkit/SafePromise";
import { showError } from "../dialogs/Toast";

export type QueryState<T> = { is: "loading" } | { is: "failed"; text: string } | { is: "ready"; value: T };

export const failedState = (error: Error) => ({ is: "failed" as const, text: errorMessageOf(error) });

/** The response to a request, as a screen shows it. A new request aborts the one before. */
export class Query<T> {
  readonly #answer = observable.box<QueryState<T>>({ is: "loading" }, { deep: false });
  /** Whether the value is loaded again because the user has pulled to refresh. */
  reloading = false;
  readonly #life: AbortSignal;
  readonly #ask: (signal: AbortSignal) => Promise<T>;
  #request = new AbortController();
  /** Repeats the request that is running now. */
  #again: (() => SafePromise) | undefined;
  #isSketch: boolean;
  #otherwise: T | undefined;

  /** `known` is shown until the first response. With `isSketch` it is incomplete, so a failure removes it. */
  constructor(life: AbortSignal, ask: (signal: AbortSignal) => Promise<T>, known?: T, isSketch = false) {
    this.#life = life;
    this.#ask = ask;
    this.#isSketch = isSketch;
    if (known !== undefined) this.#show(known);
    makeAutoObservable(this, {}, { autoBind: true });
    if (known === undefined || isSketch) this.reload();
    else this.#load(showError); // not `refresh`, which would show the spinner of a pull
  }

  /** Sets the value that a page shows if loading fails. The error then appears as a toast. */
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

  /** Sends the request again. Keeps the old value meanwhile and after a network error, but not after a refusal. */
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

  /** Loads with changed parameters. A failure drops the old value, which no longer fits them. */
  replace(): SafePromise;
  async replace() {
    await this.#load((error) => this.#answer.set(failedState(error)));
  }

  /**
   * Shows a change that the service has accepted. A running request
   * is repeated, as its response may be older than the change.
   */
  change(edit: (value: T) => T) {
    if (this.answer.is !== "ready") return;
    this.#show(edit(this.answer.value));
    this.#again?.();
  }

  /** Loads again after a pull to refresh. A failure keeps the old value. */
  refresh(): SafePromise;
  async refresh() {
    if (this.answer.is !== "ready") return this.reload();
    this.reloading = true;
    await this.#load(showError);
  }

  /** Awaits a request that changes the value. After a failure loads again, as it may have been carried out. */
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
