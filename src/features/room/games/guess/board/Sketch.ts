import { makeAutoObservable, observableRef } from "mobx";
import type { Point, Segment, Trace } from "../../../../../../wire/trace/Trace";
import { firstPen, type Pen } from "./pens";

/** The user's own drawing. `onDraw` gets the whole of it after each finished or undone stroke. */
export class Sketch {
  pen = firstPen;
  /** The finished strokes, and the size of their board. */
  trace: Trace = {};
  /** The stroke under the user's finger. Its points are not observed: the board draws each at once. */
  stroke: Segment | undefined = undefined;
  #isOutside = false;

  constructor(readonly onDraw: (trace: Trace) => void) {
    makeAutoObservable(this, { trace: observableRef, stroke: observableRef, onDraw: false }, { autoBind: true });
  }

  take(pen: Partial<Pen>) {
    this.pen = { ...this.pen, ...pen };
  }

  /** Keeps the board's size from the first stroke on, whatever its size on the screen becomes. */
  fit(width: number, height: number) {
    const { size, segments = [] } = this.trace;
    if (!size || !segments.length) this.trace = { size: { width, height }, segments };
    return this.trace.size ?? { width, height };
  }

  begin(x: number, y: number) {
    this.#isOutside = false;
    this.stroke = { ...this.pen, points: [{ start: true, x, y }] };
  }

  /** Adds a point. Outside the board nothing is drawn, and back on it a new line begins. */
  move(x: number, y: number): Point | undefined {
    const { width = 0, height = 0 } = this.trace.size ?? {};
    const last = this.stroke?.points.at(-1);
    if (!last || (last.x === x && last.y === y)) return undefined;
    const isOutside = x <= 0 || y <= 0 || x >= width || y >= height;
    const point = { start: this.#isOutside, x, y };
    this.#isOutside = isOutside;
    if (isOutside) return undefined;
    this.stroke?.points.push(point);
    return point;
  }

  /** Ends the stroke. One that the system has cancelled stays, and is sent with the next one. */
  end(isCancelled = false) {
    if (!this.stroke) return;
    this.#keep([...(this.trace.segments ?? []), this.stroke]);
    this.stroke = undefined;
    if (!isCancelled) this.onDraw(this.trace);
  }

  undo() {
    const { segments = [] } = this.trace;
    if (!segments.length) return;
    this.#keep(segments.slice(0, -1));
    this.onDraw(this.trace);
  }

  /** Starts with an empty board, or with the drawer's earlier strokes when he comes back. */
  reset(trace: Trace = {}) {
    this.trace = trace;
    this.stroke = undefined;
    this.pen = firstPen;
  }

  #keep(segments: Segment[]) {
    this.trace = { ...this.trace, segments };
  }
}
