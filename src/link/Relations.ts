import { eventCenter } from "../base/events";
import { CachedNames } from "./CachedNames";
import { OptimisticMap } from "./OptimisticMap";
import * as api from "./relationsApi";

/** How the user stands to others, as far as any reply has told. */
class Relations {
  readonly #follows = new OptimisticMap<boolean>();
  readonly #blocks = new OptimisticMap<boolean>();
  readonly #marks = new OptimisticMap<string>();

  constructor() {
    eventCenter.addPermanentListener("event.logout", () => {
      for (const ties of [this.#follows, this.#blocks, this.#marks]) ties.clear();
    });
  }

  /** Observed; undefined until somebody has told. */
  isFollowed = this.#follows.get;
  setFollowed = (uid: number, follows: boolean) => this.#follows.update(uid, follows);
  follow = (uid: number) => this.#follows.say(uid, true, () => api.follow(uid));
  unfollow = (uid: number) => this.#follows.say(uid, false, () => api.unfollow(uid));

  /** The name under which the user remembers somebody; empty without one. */
  markOf = this.#marks.get;
  learnMark = (uid: number, mark: string) => this.#marks.update(uid, mark);
  async mark(uid: number, name: string) {
    await this.#marks.say(uid, name, () => api.setRemark(uid, name));
    CachedNames.instance.remove(uid);
  }

  /** Who was turned away while the app is open: lists leave him out before they load anew. */
  hasBlocked = this.#blocks.get;
  /** Ends what was between the two. */
  block = (uid: number) => this.#blocks.say(uid, true, () => this.#follows.say(uid, false, () => api.block(uid)));
  unblock = (uid: number) => this.#blocks.say(uid, false, () => api.unblock(uid));
  /** Asked where it matters: another device may have changed it. */
  isBlocked = api.isBlocked;
}

export const relations = new Relations();
