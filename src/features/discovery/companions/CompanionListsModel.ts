import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { CompanionSorting } from "../../../../wire/companions";
import { PagedList } from "../../../kit/lists/PagedList";
import { stack } from "../../../toolkit/stack";
import type { Filter } from "../filter/Filter";
import { R } from "../R";
import type { CityLocator } from "./CityLocator";
import { type Companion, loadCompanions, loadDefaultSkillCid, loadFilterGroups } from "./companionsApi";
import { ExposureReporter } from "./ExposureReporter";

let count = 0;

/** The companions of one category, in five lists. */
export class CompanionListsModel {
  /** React key, so that each category gets its own view. */
  readonly id = ++count;
  at: CompanionSorting = "multiple";
  /** Undefined until the user has chosen one. */
  filter: Filter | undefined = undefined;
  readonly exposure = new ExposureReporter();
  readonly #pid: number;
  readonly #city: CityLocator;
  readonly #life: AbortSignal;
  /** Each filter has its own list, so that no row of an earlier request gets into it. */
  readonly #lists = new Map<CompanionSorting | Filter, PagedList<Companion>>();
  /** The kind of service for which companions of this category are ordered. */
  #cid = 0;
  #misses = 0;

  constructor(pid: number, city: CityLocator, life: AbortSignal) {
    this.#pid = pid;
    this.#city = city;
    this.#life = life;
    makeAutoObservable(this, { filter: observableRef, id: false, exposure: false, list: false }, { autoBind: true });
  }

  #keyOf = (rank: CompanionSorting) => (rank === "switch" && this.filter) || rank;

  /** Returns a list, which loads when it is first shown. */
  list(rank: CompanionSorting) {
    const key = this.#keyOf(rank);
    const place = { city: "" };
    const load = (page: number, signal: AbortSignal) => this.#load(rank, place, page, signal);
    const list = this.#lists.get(key) ?? new PagedList<Companion>(this.#life, load, ({ uid }) => uid);
    this.#lists.set(key, list);
    return list;
  }

  /** Loads the chosen list again, unless it is still to be shown for the first time. */
  reload() {
    this.#lists.get(this.#keyOf(this.at))?.reload();
  }

  selectPage(rank: string) {
    this.at = rank as CompanionSorting;
    if (rank === "switch") this.choose();
  }

  choose() {
    const load = async (signal: AbortSignal) => loadFilterGroups(await this.#service(signal), signal);
    const apply = (filter: Filter) => runInAction(() => (this.filter = filter));
    return stack.push("/switch", { load, before: this.filter, apply });
  }

  /** Loads a page. All pages use the city of the first one, even if the phone has moved. */
  async #load(rank: CompanionSorting, place: { city: string }, page: number, signal: AbortSignal) {
    const find = () => (rank === "city" ? this.#ownCity() : this.#city.guess());
    const [cid, cityCode] = await Promise.all([this.#service(signal), page > 1 ? place.city : find()]);
    place.city = cityCode;
    const wish = rank === "switch" ? (this.filter?.criteria ?? {}) : {};
    const answer = await loadCompanions({ ...wish, cid, rank, page, cityCode: cityCode || "0" }, signal);
    if (rank === "multiple" && page === 1) this.exposure.beginAnew();
    return answer;
  }

  async #service(signal: AbortSignal) {
    this.#cid ||= await loadDefaultSkillCid(this.#pid, signal);
    return this.#cid;
  }

  /** Finds the user's city. Asks for the permission only on a further attempt, which follows a tap. */
  async #ownCity() {
    const code = await (this.#misses ? this.#city.findAgain() : this.#city.find());
    if (code) return code;
    this.#misses++;
    throw new Error(R.string("selector_get_location_failed"));
  }
}
