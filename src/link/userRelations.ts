import { eventCenter } from "../base/events";
import { CachedNames } from "./CachedNames";
import { OptimisticMap } from "./OptimisticMap";
import * as api from "./relationsApi";

/** The user's relations to others, as far as responses have told them. */
class Relations {
  readonly #follows = new OptimisticMap<boolean>();
  readonly #blocks = new OptimisticMap<boolean>();
  readonly #marks = new OptimisticMap<string>();

  constructor() {
    eventCenter.addPermanentListener("event.logout", () => {
      for (const ties of [this.#follows, this.#blocks, this.#marks]) ties.clear();
    });
  }

  /** Whether the user follows another. Observable; undefined until a response has told it. */
  isFollowed = this.#follows.get;
  setFollowed = (uid: number, follows: boolean) => this.#follows.update(uid, follows);
  follow = (uid: number) => this.#follows.say(uid, true, () => api.follow(uid));
  unfollow = (uid: number) => this.#follows.say(uid, false, () => api.unfollow(uid));

  /** The nickname that the user has given another; empty without one. */
  markOf = this.#marks.get;
  learnMark = (uid: number, mark: string) => this.#marks.update(uid, mark);
  async mark(uid: number, name: string) {
    await this.#marks.say(uid, name, () => api.setRemark(uid, name));
    CachedNames.instance.remove(uid);
  }

  /** Whether the user has blocked another since the start. Lists hide blocked users before they load again. */
  hasBlocked = this.#blocks.get;
  /** Blocks a user, which also ends following. */
  block = (uid: number) => this.#blocks.say(uid, true, () => this.#follows.say(uid, false, () => api.block(uid)));
  unblock = (uid: number) => this.#blocks.say(uid, false, () => api.unblock(uid));
  /** Asks the service whether a user is blocked, since another device may have changed it. */
  isBlocked = api.isBlocked;
}

export const userRelations = new Relations();
