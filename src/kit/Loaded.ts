import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { LoginEnded } from "../base/ask";

type Answer<T> = { is: "loading" } | { is: "failed"; text: string } | { is: "ready"; value: T };

/** An answer of the service as a screen shows it. The newest request wins; after the page's end none answers. */
export class Loaded<T> {
  answer: Answer<T> = { is: "loading" };
  readonly #life: AbortSignal;
  readonly #ask: (signal: AbortSignal) => Promise<T>;
  #request = new AbortController();

  constructor(life: AbortSignal, ask: (signal: AbortSignal) => Promise<T>) {
    this.#life = life;
    this.#ask = ask;
    makeAutoObservable(this, { answer: observableRef }, { autoBind: true });
    this.reload();
  }

  get value(): T | undefined {
    return this.answer.is === "ready" ? this.answer.value : undefined;
  }

  /** Keeps what is shown until the new answer is here. */
  async reload() {
    this.#request.abort();
    this.#request = new AbortController();
    const signal = AbortSignal.any([this.#life, this.#request.signal]);
    if (this.answer.is === "failed") this.answer = { is: "loading" };
    const answer = await this.#ask(signal).then(
      (value): Answer<T> => ({ is: "ready", value }),
      (error): Answer<T> => ({ is: "failed", text: error instanceof LoginEnded ? "" : error.message }),
    );
    if (!signal.aborted) runInAction(() => (this.answer = answer));
  }
}
