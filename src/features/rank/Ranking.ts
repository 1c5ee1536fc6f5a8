/*
 * Connects one named ranking to its loader, its paged list and, where there is one, its privacy
 * switch. Each loaded page also tells the switch whether the user is hidden, and the switch can
 * reload the list.
 */
import { makeAutoObservable } from "mobx";
import { type HideableRanking, hideableRankings } from "../../../wire/ranks";
import { PagedList } from "../../kit/lists/PagedList";
import { RankingPrivacy } from "../../kit/people/RankingPrivacy";
import { loadCouples, loadLove, loadLucky, loadNobles, loadPopular, loadSweet, type RankingPage } from "./rankApi";

/**
 * `satisfies` checks the loaders but keeps the exact keys, from which RankingName is derived.
 */
const loads = {
  all: loadLove,
  lucky: loadLucky,
  sweet: loadSweet,
  title: loadNobles,
  defend: loadCouples,
  hot: loadPopular,
} satisfies Record<string, (page: number, signal: AbortSignal) => Promise<RankingPage<KeyedRow>>>;

export type RankingName = keyof typeof loads;
export type KeyedRow = object & { key: string | number };

export class Ranking {
  readonly list: PagedList<KeyedRow>;
  /** The switch to be left out of this ranking; undefined if it has none. */
  readonly hiding: RankingPrivacy | undefined;
  readonly isPaged: boolean;

  constructor(name: RankingName, life: AbortSignal) {
    this.isPaged = name === "defend" || name === "hot";
    // The list does not exist yet at this point, so the callback looks it up when called.
    if (name in hideableRankings)
      this.hiding = new RankingPrivacy(hideableRankings[name as HideableRanking], () => this.list.reload());
    makeAutoObservable(this, { list: false, hiding: false, isPaged: false });
    const load = async (page: number, signal: AbortSignal) => {
      const answer: RankingPage<KeyedRow> = await loads[name](page, signal);
      // An aborted request must not overwrite the switch with an outdated state.
      if (!signal.aborted) this.hiding?.know(answer.hides);
      return answer;
    };
    this.list = new PagedList(life, load, ({ key }) => key);
  }

  /** The place of each row, from 1. */
  get places() {
    // Keyed by the row object itself; once the first of three rows goes, the others become 1 and
    // 2.
    return new Map(this.list.rows.map((row, index) => [row, index + 1]));
  }
}
