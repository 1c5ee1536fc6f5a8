import { makeAutoObservable } from "mobx";
import { minTitleToHide } from "../../../wire/vip";
import { Session } from "../../base/session/Session";
import { OptimisticMap } from "../../link/OptimisticMap";
import { AsyncAction } from "../loading/AsyncAction";
import { setRankingPrivacy } from "./hidingApi";

/** Whether the user stands in no ranking of a place: of a room, or of the whole house (`hideableRankings`). */
export class RankingPrivacy {
  readonly turn: AsyncAction<[hides: boolean]>;
  readonly #place: number;
  readonly #hides = new OptimisticMap<boolean>();

  /** `look` reads the ranking anew: he has left it or come back, and after a lost answer only it can tell. */
  constructor(place: number, look: () => void) {
    this.#place = place;
    this.turn = new AsyncAction(async (hides) => {
      await this.#hides.say(place, hides, () => setRankingPrivacy(place, hides)).finally(look);
    });
    makeAutoObservable(this, { turn: false });
  }

  get isOffered() {
    return Session.title >= minTitleToHide.inRankings;
  }

  get hides() {
    return this.#hides.get(this.#place) ?? false;
  }

  know(hides: boolean) {
    this.#hides.update(this.#place, hides);
  }
}
