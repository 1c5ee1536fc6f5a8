import { makeAutoObservable, observable } from "mobx";
import { Loaded } from "../loading/Loaded";
import { byLetter, type Lettered } from "./byLetter";
import { isFoundBy } from "./isFoundBy";
import type { Person } from "./PersonRow";

/** The user's friends by letter, to search and to choose from. */
export class FriendPicker<Friend extends Person = Person> {
  keyword = "";
  readonly friends: Loaded<Lettered<Friend>[]>;
  readonly #chosen = observable.map<number, Friend>([], { deep: false });
  readonly #most: number;

  /** `most` 1: another choice takes the place of the first. */
  constructor(life: AbortSignal, load: (signal: AbortSignal) => Promise<Friend[]>, most = Number.POSITIVE_INFINITY) {
    this.#most = most;
    this.friends = new Loaded(life, async (signal) => byLetter(await load(signal)));
    makeAutoObservable(this, { friends: false }, { autoBind: true });
  }

  /** In the order of choice, also those whom a search hides. */
  get chosen(): Friend[] {
    return [...this.#chosen.values()];
  }

  get shown(): Lettered<Friend>[] {
    const all = this.friends.value ?? [];
    return all.filter(({ friend, pinyin }) => isFoundBy(this.keyword, friend.name, pinyin));
  }

  isChosen(uid: number) {
    return this.#chosen.has(uid);
  }

  toggle(friend: Friend) {
    if (this.#chosen.delete(friend.uid)) return;
    if (this.#most === 1) this.#chosen.clear();
    if (this.#chosen.size < this.#most) this.#chosen.set(friend.uid, friend);
  }

  search(keyword: string) {
    this.keyword = keyword;
  }
}
