import { makeAutoObservable } from "mobx";
import { Query } from "../../../kit/loading/Query";
import { type GiftSide, loadStars, type WeekStars } from "./starApi";

/** The week's stars who received most, or who gave most (`side`), for the chosen one of two gifts. */
export class StarBoard {
  readonly side: GiftSide;
  readonly stars: Query<WeekStars>;
  gift: 0 | 1 = 0;

  constructor(life: AbortSignal, side: GiftSide) {
    this.side = side;
    this.stars = new Query(life, (signal) => loadStars(side, signal));
    makeAutoObservable(this, { stars: false }, { autoBind: true });
  }

  choose(gift: 0 | 1) {
    this.gift = gift;
  }
}

export class StarModel {
  side: GiftSide = 0;
  readonly #life: AbortSignal;
  readonly #boards = new Map<GiftSide, StarBoard>();

  constructor(life: AbortSignal) {
    this.#life = life;
    makeAutoObservable(this, { board: false }, { autoBind: true });
  }

  show(side: GiftSide) {
    this.side = side;
  }

  reload() {
    this.board(this.side).stars.reload();
  }

  /** Returns a board, which loads when it is first shown and is then kept. */
  board(side: GiftSide) {
    const board = this.#boards.get(side) ?? new StarBoard(this.#life, side);
    this.#boards.set(side, board);
    return board;
  }
}
