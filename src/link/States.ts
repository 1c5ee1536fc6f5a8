import { observable, runInAction } from "mobx";
import { eventCenter } from "../base/events";
import type { UserConfig } from "./UserConfig";

/** Whether users are online, and in which room, by the latest response. All lists share it. */
class States {
  readonly #of = observable.map<number, UserConfig>({}, { deep: false });

  constructor() {
    eventCenter.addPermanentListener("event.logout", () => runInAction(() => this.#of.clear()));
  }

  /** The state of a user. Observable; undefined until a response has told it. */
  of = (uid: number) => this.#of.get(uid);

  update(states: readonly UserConfig[]) {
    runInAction(() => this.#of.merge(states.map((state) => [state.uid, state])));
  }
}

export const userStates = new States();
