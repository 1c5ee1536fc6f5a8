import { makeAutoObservable, observable } from "mobx";
import { Query } from "../loading/Query";
import { isKeywordIn } from "./isKeywordIn";
import type { PersonSummary } from "./PersonRow";
import { type FriendWithLetter, sortByPinyin } from "./sortByPinyin";

/** The user's friends by letter, to search and select. */
export class FriendPicker<Friend extends PersonSummary = PersonSummary> {
  keyword = "";
  readonly friends: Query<FriendWithLetter<Friend>[]>;
  readonly #chosen = observable.map<number, Friend>([], { deep: false });
  readonly #most: number;

  /** `most`: how many friends can be selected. If it is 1, another selection replaces the first. */
  constructor(life: AbortSignal, load: (signal: AbortSignal) => Promise<Friend[]>, most = Number.POSITIVE_INFINITY) {
    this.#most = most;
    this.friends = new Query(life, async (signal) => sortByPinyin(await load(signal)));
    makeAutoObservable(this, { friends: false }, { autoBind: true });
  }

  /** The selected friends in the order of selection, including those that a search hides. */
  get chosen(): Friend[] {
    return [...this.#chosen.values()];
  }

  get shown(): FriendWithLetter<Friend>[] {
    const all = this.friends.value ?? [];
    return all.filter(({ friend, pinyin }) => isKeywordIn(this.keyword, friend.name, pinyin));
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
