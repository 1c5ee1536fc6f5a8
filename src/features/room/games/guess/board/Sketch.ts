import { makeAutoObservable, observableRef } from "mobx";
import type { Point, Segment, Trace } from "../../../../../../wire/trace/Trace";
import { firstPen, type Pen } from "./pens";

/** What the user draws. Each stroke that he ends or takes back is told, with the whole drawing. */
export class Sketch {
  pen = firstPen;
  /** The ended strokes, on a board of this size. */
  trace: Trace = {};
  /** The one under his finger. It grows unobserved: its board draws each point at once. */
  stroke: Segment | undefined = undefined;
  #isOutside = false;

  constructor(readonly onDraw: (trace: Trace) => void) {
    makeAutoObservable(this, { trace: observableRef, stroke: observableRef, onDraw: false }, { autoBind: true });
  }

  take(pen: Partial<Pen>) {
    this.pen = { ...this.pen, ...pen };
  }

  /** Its board keeps the size that it had at the first stroke, whatever becomes of its place on the screen. */
  fit(width: number, height: number) {
    const { size, segments = [] } = this.trace;
    if (!size || !segments.length) this.trace = { size: { width, height }, segments };
    return this.trace.size ?? { width, height };
  }

  begin(x: number, y: number) {
    this.#isOutside = false;
    this.stroke = { ...this.pen, points: [{ start: true, x, y }] };
  }

  /** Beside the board nothing is drawn; back on it a new line begins. */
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

  /** `isHeld`: the system took the touch away. The stroke stays, and travels with the next one. */
  end(isHeld = false) {
    if (!this.stroke) return;
    this.#keep([...(this.trace.segments ?? []), this.stroke]);
    this.stroke = undefined;
    if (!isHeld) this.onDraw(this.trace);
  }

  undo() {
    const { segments = [] } = this.trace;
    if (!segments.length) return;
    this.#keep(segments.slice(0, -1));
    this.onDraw(this.trace);
  }

  /** An empty board, or what its drawer had drawn before he lost it. */
  reset(trace: Trace = {}) {
    this.trace = trace;
    this.stroke = undefined;
    this.pen = firstPen;
  }

  #keep(segments: Segment[]) {
    this.trace = { ...this.trace, segments };
  }
}
