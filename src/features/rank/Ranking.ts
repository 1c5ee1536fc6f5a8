import { makeAutoObservable, runInAction } from "mobx";
import { type Hideout, hideouts } from "../../../wire/ranks";
import { Session } from "../../base/session/Session";
import { PagedList } from "../../kit/lists/PagedList";
import { Attempt } from "../../kit/loading/Attempt";
import { hideIn, loadCouples, loadLove, loadLucky, loadNobles, loadPopular, loadSweet, type Ranked } from "./rankApi";

const loads = {
  all: loadLove,
  lucky: loadLucky,
  sweet: loadSweet,
  title: loadNobles,
  defend: loadCouples,
  hot: loadPopular,
} satisfies Record<string, (page: number, signal: AbortSignal) => Promise<Ranked<Keyed>>>;

export type RankingName = keyof typeof loads;
export type Keyed = object & { key: string | number };

/** One list of the ranking page. */
export class Ranking {
  readonly list: PagedList<Keyed>;
  /** The user is shown to nobody else here. */
  hides = false;
  readonly hide = new Attempt((hides: boolean) => this.#hide(hides));
  readonly #name: RankingName;
  readonly #place: number | undefined;

  constructor(name: RankingName, life: AbortSignal) {
    this.#name = name;
    this.#place = hideouts[name as Hideout];
    makeAutoObservable(this, { list: false, hide: false });
    const load = async (page: number, signal: AbortSignal) => {
      const answer: Ranked<Keyed> = await loads[name](page, signal);
      if (!signal.aborted) this.#show(answer.hides);
      return answer;
    };
    this.list = new PagedList(life, load, ({ key }) => key);
  }

  /** Earls and above may, where a list knows how. */
  get mayHide() {
    return this.#place !== undefined && Session.getInt("title") >= 2;
  }

  get isPaged() {
    return this.#name === "defend" || this.#name === "hot";
  }

  /** From 1 on. */
  get places() {
    return new Map(this.list.rows.map((row, index) => [row, index + 1]));
  }

  #show = (hides: boolean) => runInAction(() => (this.hides = hides));

  async #hide(hides: boolean) {
    if (this.#place === undefined) return;
    this.#show(hides);
    await hideIn(this.#place, hides).catch((error) => {
      this.#show(!hides);
      throw error;
    });
  }
}
