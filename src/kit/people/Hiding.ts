import { makeAutoObservable } from "mobx";
import { mayHide } from "../../../wire/vip";
import { Session } from "../../base/session/Session";
import { Attempt } from "../loading/Attempt";
import { hideIn } from "./hidingApi";

/** Whether the user stands in no ranking of a place: of a room, or of the whole house (`hideouts`). */
export class Hiding {
  hides = false;
  /** Shows at once what was chosen, and takes it back where the service refuses. */
  readonly turn: Attempt<[hides: boolean]>;

  constructor(place: number, onTurned?: () => void) {
    this.turn = new Attempt(async (hides) => {
      this.know(hides);
      await hideIn(place, hides).catch((error) => {
        this.know(!hides);
        throw error;
      });
      onTurned?.();
    });
    makeAutoObservable(this, { turn: false });
  }

  get isOffered() {
    return Session.title >= mayHide.inRankings;
  }

  know(hides: boolean) {
    this.hides = hides;
  }
}
