import { makeAutoObservable, runInAction } from "mobx";
import { noteIgnoredTap } from "../../toolkit/noteIgnoredTap";
import { runWithPulse } from "../../toolkit/runWithPulse";
import type { SafePromise } from "../../toolkit/SafePromise";
import { showError } from "../dialogs/Toast";

/** Runs the work of a tap. Ignores further taps until it has ended, and shows errors as a toast. */
export class AsyncAction<Arguments extends unknown[]> {
  busy = false;
  readonly #work: (...args: Arguments) => PromiseLike<unknown>;

  constructor(work: (...args: Arguments) => PromiseLike<unknown>) {
    this.#work = work;
    makeAutoObservable(this, {}, { autoBind: true });
  }

  run(...args: Arguments): SafePromise;
  async run(...args: Arguments) {
    if (this.busy) return noteIgnoredTap("its action is still running");
    this.busy = true;
    try {
      await runWithPulse(() => this.#work(...args));
    } catch (error) {
      showError(error);
    }
    runInAction(() => (this.busy = false));
  }
}
