import { makeAutoObservable, runInAction } from "mobx";
import { showError } from "../dialogs/Toast";

/** What a tap sets off: one run at a time, and a failure shows its text. */
export class Attempt<Arguments extends unknown[]> {
  busy = false;
  readonly #work: (...args: Arguments) => Promise<unknown>;

  constructor(work: (...args: Arguments) => Promise<unknown>) {
    this.#work = work;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  async run(...args: Arguments) {
    if (this.busy) return;
    this.busy = true;
    await this.#work(...args).catch(showError);
    runInAction(() => (this.busy = false));
  }
}
