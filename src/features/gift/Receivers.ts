import { makeAutoObservable, observable } from "mobx";
import type { Receiver } from "./getGiftUsers";

/** Who gets the gift. Whoever sits down later is not among them: nobody gives by surprise. */
export class Receivers {
  /** In the order in which they were first chosen. */
  readonly #chosen = observable.map<number, boolean>();

  /** With a `target` there is nothing to choose. */
  constructor(
    readonly people: readonly Receiver[],
    readonly target = 0,
  ) {
    for (const uid of target > 0 ? [target] : people.map(({ uid }) => uid)) this.#chosen.set(uid, true);
    makeAutoObservable(this, { people: false }, { autoBind: true });
  }

  get uids(): number[] {
    return [...this.#chosen].flatMap(([uid, isChosen]) => (isChosen ? uid : []));
  }

  get positions(): number[] {
    return this.people.filter(({ uid }) => this.isChosen(uid)).map(({ position }) => position);
  }

  isChosen(uid: number) {
    return this.#chosen.get(uid) === true;
  }

  toggle(uid: number) {
    this.#chosen.set(uid, !this.isChosen(uid));
  }
}
