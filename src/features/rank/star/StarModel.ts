import { makeAutoObservable } from "mobx";
import { Loaded } from "../../../kit/loading/Loaded";
import { loadStars, type Side, type WeekStars } from "./starApi";

/** One of the two lists, with the gift that it is about. */
export class StarBoard {
  readonly side: Side;
  readonly stars: Loaded<WeekStars>;
  gift: 0 | 1 = 0;

  constructor(life: AbortSignal, side: Side) {
    this.side = side;
    this.stars = new Loaded(life, (signal) => loadStars(side, signal));
    makeAutoObservable(this, { stars: false }, { autoBind: true });
  }

  choose(gift: 0 | 1) {
    this.gift = gift;
  }
}

export class StarModel {
  side: Side = 0;
  readonly #life: AbortSignal;
  readonly #boards = new Map<Side, StarBoard>();

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { board: false }, { autoBind: true });
  }

  show(side: Side) {
    this.side = side;
  }

  reload() {
    this.board(this.side).stars.reload();
  }

  /** Loads when it is first looked at, and is kept. */
  board(side: Side) {
    const board = this.#boards.get(side) ?? new StarBoard(this.#life, side);
    this.#boards.set(side, board);
    return board;
  }
}
