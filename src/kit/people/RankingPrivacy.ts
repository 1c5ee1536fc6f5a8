import { makeAutoObservable } from "mobx";
import { minTitleToHide } from "../../../wire/vip";
import { Session } from "../../base/session/Session";
import { OptimisticMap } from "../../link/OptimisticMap";
import { AsyncAction } from "../loading/AsyncAction";
import { setRankingPrivacy } from "./rankingPrivacyApi";

/** Whether the user is hidden in the rankings of a room, or in a global one of `hideableRankings`. */
export class RankingPrivacy {
  readonly turn: AsyncAction<[hides: boolean]>;
  readonly #place: number;
  readonly #hides = new OptimisticMap<boolean>();

  /** `look` loads the ranking again after a change, because only the ranking shows the setting if a response got lost. */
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
