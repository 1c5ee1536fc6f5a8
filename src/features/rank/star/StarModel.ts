import { makeAutoObservable } from "mobx";
import { Query } from "../../../kit/loading/Query";
import { loadStars, type StarSide, type WeekStars } from "./starApi";

/** One of the two lists, with the gift that it is about. */
export class StarBoard {
  readonly side: StarSide;
  readonly stars: Query<WeekStars>;
  gift: 0 | 1 = 0;

  constructor(life: AbortSignal, side: StarSide) {
    this.side = side;
    this.stars = new Query(life, (signal) => loadStars(side, signal));
    makeAutoObservable(this, { stars: false }, { autoBind: true });
  }

  choose(gift: 0 | 1) {
    this.gift = gift;
  }
}

export class StarModel {
  side: StarSide = 0;
  readonly #life: AbortSignal;
  readonly #boards = new Map<StarSide, StarBoard>();

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { board: false }, { autoBind: true });
  }

  show(side: StarSide) {
    this.side = side;
  }

  reload() {
    this.board(this.side).stars.reload();
  }

  /** Loads when it is first looked at, and is kept. */
  board(side: StarSide) {
    const board = this.#boards.get(side) ?? new StarBoard(this.#life, side);
    this.#boards.set(side, board);
    return board;
  }
}
