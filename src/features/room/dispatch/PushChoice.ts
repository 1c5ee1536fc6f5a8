/*
 * Holds the services ticked in the push sheet, at most five and each id once, in the order of
 * ticking.
 */
import { makeAutoObservable, observableShallow } from "mobx";

/** A service whose companions are told of an order. */
export interface PushTarget {
  id: number;
  label: string;
}

const maxTargets = 5;

export class PushChoice {
  readonly chosen: PushTarget[] = [];

  constructor() {
    makeAutoObservable(this, { chosen: observableShallow }, { autoBind: true });
  }

  has = (id: number) => this.chosen.some((target) => target.id === id);

  toggle(target: PushTarget) {
    const at = this.chosen.findIndex(({ id }) => id === target.id);
    // A chosen service can be removed even when five are chosen; a sixth is ignored.
    if (at >= 0) this.chosen.splice(at, 1);
    else if (this.chosen.length < maxTargets) this.chosen.push(target);
  }
}
