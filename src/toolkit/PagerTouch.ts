/** How far a finger must move to turn the page, even if it rests before its release. A fraction of the page's width. */
const enough = 0.2;
/** How far back a finger must move to cancel the turn. */
const retreat = 0.05;

/** One touch of a pager. Positions are counted in pages. */
export class PagerTouch {
  #furthest = 0;

  constructor(readonly from: number) {}

  /** The pages on which the touch may end. Among several the browser chooses by the speed of the fling. */
  ends(place: number): number[] {
    const { from } = this;
    const way = place - from;
    this.#furthest = Math.max(this.#furthest, Math.abs(way));
    const turns = Math.abs(way) >= enough && Math.abs(way) > this.#furthest - retreat;
    return turns ? [from + Math.sign(way)] : [from - 1, from, from + 1];
  }
}
