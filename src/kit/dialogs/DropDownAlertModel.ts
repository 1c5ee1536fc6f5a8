import { makeAutoObservable } from "mobx";
import { JsTimer } from "../../toolkit/timers";

export interface AlertFacts {
  style: "info" | "warn" | "error" | "success" | "notice";
  title: string;
  message: string;
  /** Avatar of the person whom the alert is about. Without one, a disc in the colour of its style. */
  icon?: string | undefined;
  onClick?: (() => void) | undefined;
  /** How long the alert stays, in seconds. */
  second?: number | undefined;
}

const slide = 280;

/** One alert, from its opening to the end of its closing animation. */
export class DropDownAlertModel {
  leaving = false;
  /** How far a finger has pushed the alert up, in points. */
  pushed = 0;
  #finger: number | undefined = undefined;
  #timer = 0;

  constructor(
    readonly facts: AlertFacts,
    readonly onComplete: () => void,
  ) {
    makeAutoObservable(this, { facts: false, onComplete: false }, { autoBind: true });
    this.stay();
  }

  tap() {
    if (this.leaving || this.pushed) return;
    this.leave();
    this.facts.onClick?.();
  }

  hold(y: number) {
    this.#finger = y;
    this.pushed = 0;
  }

  push(y: number) {
    if (this.#finger !== undefined && !this.leaving) this.pushed = Math.max(0, this.#finger - y);
  }

  /** Closes the alert if it was pushed up by a quarter of its height. */
  release(height: number) {
    this.#finger = undefined;
    if (this.pushed >= height / 4) this.leave();
    else if (this.pushed) this.stay();
  }

  private stay() {
    this.pushed = 0;
    JsTimer.clearTimeout(this.#timer);
    this.#timer = JsTimer.setTimeout(this.leave, slide + (this.facts.second ?? 3) * 1e3);
  }

  leave() {
    if (this.leaving) return;
    this.leaving = true;
    JsTimer.clearTimeout(this.#timer);
    JsTimer.setTimeout(this.onComplete, slide);
  }
}
