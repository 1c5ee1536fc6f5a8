import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { CompanionOrder } from "../../../../wire/companions";
import { PagedList } from "../../../kit/lists/PagedList";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { stack } from "../../../toolkit/stack";
import type { Filter } from "../filter/Filter";
import { R } from "../R";
import type { CityLocator } from "./CityLocator";
import { type Companion, loadCompanions, loadDefaultSkillCid, loadFilter } from "./companionsApi";
import { Exposure } from "./Exposure";

let count = 0;

/** The companions of one category, in five lists. */
export class ListModel {
  /** No two are drawn as one. */
  readonly id = ++count;
  at: CompanionOrder = "multiple";
  /** Undefined until something was chosen. */
  filter: Filter | undefined = undefined;
  readonly exposure = new Exposure();
  readonly #pid: number;
  readonly #city: CityLocator;
  readonly #life: AbortSignal;
  /** A filter has a list of its own, so no row that was asked for before comes into it. */
  readonly #lists = new Map<CompanionOrder | Filter, PagedList<Companion>>();
  /** The service that companions are ordered for. */
  #cid = 0;
  #misses = 0;

  constructor(pid: number, city: CityLocator, life: AbortSignal) {
    this.#pid = pid;
    this.#city = city;
    this.#life = life;
    makeAutoObservable(this, { filter: observableRef, id: false, exposure: false, list: false }, { autoBind: true });
  }

  /** Loads when it is first drawn. */
  list(rank: CompanionOrder) {
    const key = (rank === "switch" && this.filter) || rank;
    const place = { city: "" };
    const load = (page: number, signal: AbortSignal) => this.#load(rank, place, page, signal);
    const list = this.#lists.get(key) ?? new PagedList<Companion>(this.#life, load, ({ uid }) => uid);
    this.#lists.set(key, list);
    return list;
  }

  selectPage(rank: string) {
    this.at = rank as CompanionOrder;
    if (rank === "switch") this.choose();
  }

  choose(): SafePromise;
  async choose() {
    const load = async (signal: AbortSignal) => loadFilter(await this.#service(signal), signal);
    const filter = await stack.push("/switch", { load, before: this.filter });
    if (filter) runInAction(() => (this.filter = filter));
  }

  /** All pages are of the place that the first one was asked for, wherever the phone is by then. */
  async #load(rank: CompanionOrder, place: { city: string }, page: number, signal: AbortSignal) {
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

  /** The first look is nobody's tap, so it asks for no leave. */
  async #ownCity() {
    const code = await (this.#misses ? this.#city.findAgain() : this.#city.find());
    if (code) return code;
    this.#misses++;
    throw new Error(R.string("selector_get_location_failed"));
  }
}
