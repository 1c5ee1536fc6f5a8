import { observable, runInAction } from "mobx";
import { eventCenter } from "../base/events";
import type { UserConfig } from "./UserConfig";

/** Who is there, and in which room, as a reply has told last. All lists show the same. */
class States {
  readonly #of = observable.map<number, UserConfig>({}, { deep: false });

  constructor() {
    eventCenter.addPermanentListener("event.logout", () => runInAction(() => this.#of.clear()));
  }

  /** Observed; undefined until somebody has told. */
  of = (uid: number) => this.#of.get(uid);

  update(states: readonly UserConfig[]) {
    runInAction(() => this.#of.merge(states.map((state) => [state.uid, state])));
  }
}

export const userStates = new States();
