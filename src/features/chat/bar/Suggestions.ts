/*
 * Keeps a list of questions in step with the text of the bar. A reaction passes each change to
 * `#find`, which aborts the search before it, so at most one can still set `questions`. Sending a
 * question empties the field, and that change clears the list by the same path.
 */
import { makeAutoObservable, observableRef, reaction, runInAction } from "mobx";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { anySignal } from "../../../toolkit/anySignal";
import { sleep } from "../../../toolkit/timers";
import { sendHelpDeskQuestion } from "../cards/helpDesk/sendHelpDeskQuestion";
import type { ChatBarModel } from "./ChatBarModel";
import { findQuestions } from "./suggestionsApi";

/** Questions that the help desk can answer, found by the typed text. A tap sends one. */
export class Suggestions {
  questions: Awaited<ReturnType<typeof findQuestions>> = [];
  #newest = new AbortController();

  constructor(
    readonly bar: ChatBarModel,
    life: AbortSignal,
  ) {
    makeAutoObservable(this, { bar: false, ask: false, questions: observableRef });
    // Runs at once for a restored draft. The first letter in an empty field is searched without
    // delay, while going from "p" to "pa" waits 500 ms, so fast typing does not send a request for
    // each letter.
    reaction(
      () => bar.text,
      (keyword, before) => void this.#find(keyword, before ? 500 : 0, life),
      { signal: life, fireImmediately: true },
    );
  }

  /** Only the response to the newest text counts. Until it arrives, the earlier questions stay. */
  async #find(keyword: string, pause: number, life: AbortSignal) {
    this.#newest.abort();
    this.#newest = new AbortController();
    const signal = anySignal(life, this.#newest.signal);
    // Comes after the abort above, or else a late response could fill the list again.
    if (!keyword) return void runInAction(() => (this.questions = []));
    try {
      if (pause) await sleep(pause, signal);
      const questions = await findQuestions(keyword, this.bar.place.targetId, signal);
      // Checked again, as the text can change while the response is on its way.
      if (!signal.aborted) runInAction(() => (this.questions = questions));
    } catch (error) {
      if (!signal.aborted) console.warn("No suggestions", error);
    }
  }

  readonly ask = new AsyncAction(async (id: number, subject: string) => {
    const { text, place } = this.bar;
    this.bar.write("");
    // The question goes back in front of anything typed since. The error is thrown again so that
    // the action still fails.
    await sendHelpDeskQuestion(`${place.targetId}`, id, subject).catch((error) => {
      this.bar.write(text + this.bar.text);
      throw error;
    });
  });
}
