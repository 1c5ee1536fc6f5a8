import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { Rank } from "../../../../wire/companions";
import { PagedList } from "../../../kit/lists/PagedList";
import type { Sure } from "../../../toolkit/Sure";
import { stack } from "../../../toolkit/stack";
import type { Filter } from "../filter/Filter";
import { R } from "../R";
import { type Companion, loadCompanions, loadFilter, loadService } from "./companionsApi";
import { Exposure } from "./Exposure";
import type { OwnCity } from "./OwnCity";

let count = 0;

/** The companions of one category, in five lists. */
export class ListModel {
  /** No two are drawn as one. */
  readonly id = ++count;
  at: Rank = "multiple";
  /** Undefined until something was chosen. */
  filter: Filter | undefined = undefined;
  readonly exposure = new Exposure();
  readonly #pid: number;
  readonly #city: OwnCity;
  readonly #life: AbortSignal;
  /** A filter has a list of its own, so no row that was asked for before comes into it. */
  readonly #lists = new Map<Rank | Filter, PagedList<Companion>>();
  /** The service that companions are ordered for. */
  #cid = 0;
  #misses = 0;

  constructor(pid: number, city: OwnCity, life: AbortSignal) {
    this.#pid = pid;
    this.#city = city;
    this.#life = life;
    makeAutoObservable(this, { filter: observableRef, id: false, exposure: false, list: false }, { autoBind: true });
  }

  /** Loads when it is first drawn. */
  list(rank: Rank) {
    const key = (rank === "switch" && this.filter) || rank;
    const place = { city: "" };
    const load = (page: number, signal: AbortSignal) => this.#load(rank, place, page, signal);
    const list = this.#lists.get(key) ?? new PagedList<Companion>(this.#life, load, ({ uid }) => uid);
    this.#lists.set(key, list);
    return list;
  }

  settle(rank: string) {
    this.at = rank as Rank;
    if (rank === "switch") this.choose();
  }

  choose(): Sure;
  async choose() {
    const load = async (signal: AbortSignal) => loadFilter(await this.#service(signal), signal);
    const filter = await stack.push("/switch", { load, before: this.filter });
    if (filter) runInAction(() => (this.filter = filter));
  }

  /** All pages are of the place that the first one was asked for, wherever the phone is by then. */
  async #load(rank: Rank, place: { city: string }, page: number, signal: AbortSignal) {
    const find = () => (rank === "city" ? this.#ownCity() : this.#city.guess());
    const [cid, cityCode] = await Promise.all([this.#service(signal), page > 1 ? place.city : find()]);
    place.city = cityCode;
    const wish = rank === "switch" ? (this.filter?.wish ?? {}) : {};
    const answer = await loadCompanions({ ...wish, cid, rank, page, cityCode: cityCode || "0" }, signal);
    if (rank === "multiple" && page === 1) this.exposure.beginAnew();
    return answer;
  }

  async #service(signal: AbortSignal) {
    this.#cid ||= await loadService(this.#pid, signal);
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
