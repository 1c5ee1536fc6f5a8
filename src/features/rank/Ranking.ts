import { makeAutoObservable } from "mobx";
import { type Hideout, hideouts } from "../../../wire/ranks";
import { PagedList } from "../../kit/lists/PagedList";
import { Hiding } from "../../kit/people/Hiding";
import { loadCouples, loadLove, loadLucky, loadNobles, loadPopular, loadSweet, type Ranked } from "./rankApi";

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
  /** Where a list knows how. */
  readonly hiding: Hiding | undefined;
  readonly isPaged: boolean;

  constructor(name: RankingName, life: AbortSignal) {
    this.isPaged = name === "defend" || name === "hot";
    if (name in hideouts) this.hiding = new Hiding(hideouts[name as Hideout], () => this.list.reload());
    makeAutoObservable(this, { list: false, hiding: false, isPaged: false });
    const load = async (page: number, signal: AbortSignal) => {
      const answer: Ranked<Keyed> = await loads[name](page, signal);
      if (!signal.aborted) this.hiding?.know(answer.hides);
      return answer;
    };
    this.list = new PagedList(life, load, ({ key }) => key);
  }

  /** From 1 on. */
  get places() {
    return new Map(this.list.rows.map((row, index) => [row, index + 1]));
  }
}
