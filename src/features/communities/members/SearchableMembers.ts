import { makeAutoObservable, observableRef, runInAction } from "mobx";
import { isKeywordIn } from "../../../kit/people/isKeywordIn";
import type { PersonSummary } from "../../../kit/people/PersonRow";
import { sortByPinyin } from "../../../kit/people/sortByPinyin";
import type { SafePromise } from "../../../toolkit/SafePromise";

/** Lists with more members can be searched. */
const many = 50;

/** Members of a long list, found by a part of the name, by its pinyin or by the uid. */
export class SearchableMembers<Row extends PersonSummary> {
  keyword = "";
  readonly rows: readonly Row[];
  readonly canSearch: boolean;
  pinyin: ReadonlyMap<number, string> = new Map();

  /** `before`: the list that this one replaces, whose keyword stays. `total`: the number of all members. */
  constructor(rows: readonly Row[], before?: SearchableMembers<Row>, total = rows.length) {
    this.rows = rows;
    this.keyword = before?.keyword ?? "";
    this.canSearch = total > many;
    makeAutoObservable(this, { rows: false, canSearch: false, pinyin: observableRef }, { autoBind: true });
    if (before?.pinyin.size) this.prepare();
  }

  get shown(): readonly Row[] {
    return this.rows.filter(({ uid, name }) => isKeywordIn(this.keyword, name, `${uid}`, this.pinyin.get(uid) ?? ""));
  }

  search(keyword: string) {
    this.keyword = keyword;
  }

  /** Loads the names' pinyin before the first letter is typed, because the dictionary is large. */
  prepare(): SafePromise;
  async prepare() {
    if (this.pinyin.size) return;
    const read = await sortByPinyin(this.rows).catch(() => []);
    const known = new Map(read.map(({ friend, pinyin }) => [friend.uid, pinyin]));
    runInAction(() => (this.pinyin = known));
  }
}
