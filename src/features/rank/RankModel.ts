import { makeAutoObservable } from "mobx";
import { Ranking, type RankingName } from "./Ranking";
import { StarModel } from "./star/StarModel";

/** The tabs of the page, from left to right. */
export const rankTabs = ["all", "lucky", "sweet", "star", "title", "defend", "hot"] as const;
type TabName = (typeof rankTabs)[number];

export class RankModel {
  at: TabName;
  readonly #life: AbortSignal;
  readonly #rankings = new Map<RankingName, Ranking>();
  #stars: StarModel | undefined;

  constructor(life: AbortSignal, type: string) {
    this.#life = life;
    this.at = rankTabs.find((tab) => tab === type) ?? "all";
    makeAutoObservable(this, { ranking: false, stars: false }, { autoBind: true });
  }

  selectPage(name: string) {
    this.at = rankTabs.find((tab) => tab === name) ?? this.at;
  }

  reload() {
    if (this.at === "star") this.stars.reload();
    else this.ranking(this.at).list.reload();
  }

  /** Returns a ranking, which loads when it is first shown and is then kept. */
  ranking(name: RankingName) {
    const ranking = this.#rankings.get(name) ?? new Ranking(name, this.#life);
    this.#rankings.set(name, ranking);
    return ranking;
  }

  get stars() {
    this.#stars ??= new StarModel(this.#life);
    return this.#stars;
  }
}
