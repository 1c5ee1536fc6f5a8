/** Of a page's width: a finger that has come so far turns the page, also if it rests before it lets go. */
const enough = 0.2;
/** Whoever goes so much back has changed his mind. */
const retreat = 0.05;

/** One touch of a pager. Its places are counted in pages. */
export class PagerTouch {
  #furthest = 0;

  constructor(readonly from: number) {}

  /** On which pages it may end. Among several the browser chooses: it knows a fling. */
  ends(place: number): number[] {
    const { from } = this;
    const way = place - from;
    this.#furthest = Math.max(this.#furthest, Math.abs(way));
    const turns = Math.abs(way) >= enough && Math.abs(way) > this.#furthest - retreat;
    return turns ? [from + Math.sign(way)] : [from - 1, from, from + 1];
  }
}
