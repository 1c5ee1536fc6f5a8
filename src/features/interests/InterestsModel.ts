/*
 * Keeps which interests are chosen, as a set of ids, apart from the loaded groups. `names`
 * flattens the groups, and `hasAll`, `toggleAll` and `submit` build on it.
 */
import { makeAutoObservable, observable } from "mobx";
import type { InterestGroup } from "../../../wire/interests";
import { Toast } from "../../kit/dialogs/Toast";
import { loadInterests } from "../../kit/interests/interestsApi";
import { Query } from "../../kit/loading/Query";
import type { Entry } from "../../toolkit/PageStack";
import { R } from "./R";
import type { ChosenInterests } from "./register";

/** The interests that the user looks for in others. */
export class InterestsModel {
  /**
   * Already observable by itself, so makeAutoObservable is told to leave it out.
   */
  readonly chosen = observable.set<number>();
  readonly groups: Query<InterestGroup[]>;
  readonly #close: (chosen: ChosenInterests) => void;

  constructor({ life, close }: Entry<object, ChosenInterests>) {
    this.#close = close;
    this.groups = new Query(life, loadInterests);
    makeAutoObservable(this, { chosen: false, groups: false }, { autoBind: true });
  }

  /** Each interest once, although it may be in several groups. */
  get names() {
    return new Map((this.groups.value ?? []).flatMap(({ data }) => data.map(({ cid, name }) => [cid, name] as const)));
  }
  get hasAll() {
    // Comparing sizes is enough while the chosen ids come from the loaded groups. Without the
    // first check, 0 of 0 would count as all before loading.
    return this.names.size > 0 && this.chosen.size === this.names.size;
  }

  toggle(cid: number) {
    // `delete` returns false if the id was not there, and only then is it added.
    if (!this.chosen.delete(cid)) this.chosen.add(cid);
  }
  toggleAll() {
    this.chosen.replace(this.hasAll ? [] : [...this.names.keys()]);
  }

  submit() {
    // A set keeps the order of insertion, so the interest chosen first gives the name.
    const cids = [...this.chosen];
    const [first] = cids;
    if (first === undefined) return Toast.show(R.string("choose_interest_tag_notice"));
    const name = this.names.get(first) ?? "";
    this.#close({ cids, name: cids.length > 1 ? R.string("more_interests", name) : name, allChoosed: this.hasAll });
  }
}
