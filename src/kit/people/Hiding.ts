import { makeAutoObservable } from "mobx";
import { mayHide } from "../../../wire/vip";
import { Session } from "../../base/session/Session";
import { Ties } from "../../link/Ties";
import { Attempt } from "../loading/Attempt";
import { hideIn } from "./hidingApi";

/** Whether the user stands in no ranking of a place: of a room, or of the whole house (`hideouts`). */
export class Hiding {
  readonly turn: Attempt<[hides: boolean]>;
  readonly #place: number;
  readonly #hides = new Ties<boolean>();

  /** `look` reads the ranking anew: he has left it or come back, and after a lost answer only it can tell. */
  constructor(place: number, look: () => void) {
    this.#place = place;
    this.turn = new Attempt(async (hides) => {
      await this.#hides.say(place, hides, () => hideIn(place, hides)).finally(look);
    });
    makeAutoObservable(this, { turn: false });
  }

  get isOffered() {
    return Session.title >= mayHide.inRankings;
  }

  get hides() {
    return this.#hides.get(this.#place) ?? false;
  }

  know(hides: boolean) {
    this.#hides.learn(this.#place, hides);
  }
}
