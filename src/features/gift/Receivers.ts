import { makeAutoObservable, observable } from "mobx";
import type { Receiver } from "./getGiftUsers";

/**
 * The receivers of a gift. A person who sits down later is not added, so that nobody gives by mistake.
 * One who stands up is removed, because the service would refuse the gift for all.
 */
export class Receivers {
  /** Whether each person is chosen, by uid, in the order of the first selection. */
  readonly #chosen = observable.map<number, boolean>();

  /** `target`: the only receiver. Without it the user chooses among those on the seats. */
  constructor(
    readonly seated: () => readonly Receiver[],
    readonly target = 0,
  ) {
    for (const uid of target > 0 ? [target] : seated().map(({ uid }) => uid)) this.#chosen.set(uid, true);
    makeAutoObservable(this, { seated: false }, { autoBind: true });
  }

  get people(): readonly Receiver[] {
    return this.seated().filter(({ uid }) => this.#chosen.has(uid));
  }

  get uids(): number[] {
    if (this.target > 0) return [this.target];
    const here = new Set(this.people.map(({ uid }) => uid));
    return [...this.#chosen].flatMap(([uid, isChosen]) => (isChosen && here.has(uid) ? uid : []));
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
