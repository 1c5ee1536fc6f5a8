import { observable, runInAction } from "mobx";
import { eventCenter } from "../base/events";
import * as api from "./relationsApi";

/** The longest that a request takes: an answer asked for before the user's own word may come so late. */
const memory = 10_000;

/** Whom the user follows, as far as any reply has told. All lists, cards and pages show the same. */
class Relations {
  readonly #follows = observable.map<number, boolean>();
  readonly #said = new Map<number, number>();

  constructor() {
    eventCenter.addListener("event.logout", () => {
      runInAction(() => this.#follows.clear());
      this.#said.clear();
    });
  }

  /** Observed; undefined until somebody has told. */
  isFollowed = (uid: number) => this.#follows.get(uid);

  /** What a reply says. For a while the user's own word counts more. */
  learn(uid: number, follows: boolean) {
    if (Date.now() - (this.#said.get(uid) ?? Number.NEGATIVE_INFINITY) > memory)
      runInAction(() => this.#follows.set(uid, follows));
  }

  follow = (uid: number) => this.#turn(uid, true, api.follow);
  unfollow = (uid: number) => this.#turn(uid, false, api.unfollow);

  /** Ends what was between the two. */
  block = (uid: number) => this.#turn(uid, false, api.block);
  unblock = api.unblock;
  /** Nobody keeps it: it is asked for where it matters. */
  isBlocked = api.isBlocked;

  async #turn(uid: number, follows: boolean, ask: (uid: number) => Promise<unknown>) {
    await ask(uid);
    this.#said.set(uid, Date.now());
    runInAction(() => this.#follows.set(uid, follows));
  }
}

export const relations = new Relations();
