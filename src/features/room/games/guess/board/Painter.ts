import { inkOf, widthOf } from "../../../../../../wire/trace/inkOf";
import type { Segment, Trace } from "../../../../../../wire/trace/Trace";
import { toCss } from "./pens";

type Point = Segment["points"][number];

function begin(context: CanvasRenderingContext2D, { x, y }: Point) {
  context.moveTo(x, y);
  context.lineTo(x + 0.01, y); // a line to its own beginning would paint no dot
}

/** So many points are painted at once: a long line that crosses itself on purpose would stop the phones of all who see it. */
const piece = 20;

/** Softly through all points. Each piece tells how much it painted. */
function* curve(context: CanvasRenderingContext2D, segment: Segment) {
  const { points } = segment;
  let pen = { x: 0, y: 0 };
  for (let first = 0; first < points.length; first += piece) {
    context.beginPath();
    context.moveTo(pen.x, pen.y);
    for (let index = first; index < Math.min(first + piece, points.length); index++) {
      const [point, next] = [points[index] as Point, points[index + 1]];
      const goesOn = index > 0 && !point.start;
      pen = goesOn && next && !next.start ? { x: (point.x + next.x) / 2, y: (point.y + next.y) / 2 } : point;
      if (goesOn) context.quadraticCurveTo(point.x, point.y, pen.x, pen.y);
      else begin(context, point);
    }
    context.stroke();
    yield inkOf(segment, first, first + piece);
  }
}

/** Straight from the last point that was painted before. */
function goOn(context: CanvasRenderingContext2D, points: readonly Point[], first: number) {
  const last = points[first - 1];
  context.beginPath();
  if (last) context.moveTo(last.x, last.y);
  for (const point of points.slice(first)) {
    if (point.start) begin(context, point);
    else context.lineTo(point.x, point.y);
  }
  context.stroke();
}

const isSamePoint = (one: Point, other?: Point) => one.x === other?.x && one.y === other.y && one.start === other.start;

/** Another phone sends all strokes again with each new one. */
const isSame = (one: Segment, other?: Segment) =>
  one === other ||
  (one.op === other?.op &&
    one.color === other.color &&
    one.strokeWidth === other.strokeWidth &&
    one.points.length === other.points.length &&
    one.points.every((point, index) => isSamePoint(point, other.points[index])));

/** What is painted in one frame: a hand's drawing at once, and no phone stops for more. */
const most = { boards: 2, pieces: 30 };

/** Paints drawings on a canvas, stretched from the board that they come from. */
export class Painter {
  readonly #context: CanvasRenderingContext2D | null;
  /** Drawings are painted beside the canvas, and seen once they are whole. */
  readonly #sheet: CanvasRenderingContext2D | null;
  #drawing: Trace = {};
  /** Its strokes that are on the sheet. The last one may still be under way. */
  #begun: Segment[] = [];
  #pieces: Iterator<number> | undefined;
  #frame = 0;

  /** `isOwn`: the user has drawn it on this phone. He sees it at once, whatever it is. */
  constructor(
    readonly canvas: HTMLCanvasElement,
    readonly isOwn = false,
  ) {
    const sheet = canvas.cloneNode() as HTMLCanvasElement;
    [this.#context, this.#sheet] = [canvas.getContext("2d"), sheet.getContext("2d")];
    // browsers lose what canvases show, on a busy phone or in its sleep
    for (const one of [canvas, sheet]) one.oncontextrestored = () => this.repaint();
  }

  /** As sharp as the screen. */
  fit(width: number, height: number) {
    Object.assign(this.canvas, { width: Math.round(width * devicePixelRatio), height: Math.round(height * devicePixelRatio) });
    this.repaint();
  }

  /** The canvas is empty: what it had shown stands there again. */
  repaint() {
    this.#begin();
    this.#goOn();
  }

  /** Strokes that are there already are not painted again. */
  paint(trace: Trace = {}) {
    this.#drawing = trace;
    if (!this.#begun.every((segment, index) => isSame(segment, trace.segments?.[index]))) this.#begin();
    this.#goOn();
  }

  clear() {
    const { width, height } = this.canvas;
    this.#context?.resetTransform();
    this.#context?.clearRect(0, 0, width, height);
  }

  /** What came to a stroke since its first points. */
  stroke(segment: Segment, size: Trace["size"], first: number) {
    if (!this.#context) return;
    this.#take(this.#context, segment, size);
    goOn(this.#context, segment.points, first);
  }

  #begin() {
    this.#begun = [];
    this.#pieces = undefined;
    const { width, height } = this.canvas;
    if (this.#sheet) Object.assign(this.#sheet.canvas, { width, height }); // which empties it
  }

  #goOn = () => {
    cancelAnimationFrame(this.#frame);
    const { width, height } = this.#boardOf(this.#drawing.size);
    this.#pieces ??= this.#paintRest();
    for (let left = 1; left > 0; ) {
      const { done, value } = this.#pieces.next();
      if (done) return this.#show();
      if (!this.isOwn) left -= value / (width * height * most.boards) + 1 / most.pieces;
    }
    this.#frame = requestAnimationFrame(this.#goOn);
  };

  /** A newer drawing may take over while it runs, if it has the same strokes so far. */
  *#paintRest() {
    const next = () => this.#drawing.segments?.[this.#begun.length];
    for (let segment = next(); segment && this.#sheet; segment = next()) {
      this.#begun.push(segment);
      this.#take(this.#sheet, segment, this.#drawing.size);
      yield* curve(this.#sheet, segment);
    }
  }

  #show() {
    this.#pieces = undefined;
    const { width, height } = this.canvas;
    if (!this.#context || !this.#sheet || !width || !height) return; // it is repainted once it has its place
    this.#context.resetTransform();
    this.#context.globalCompositeOperation = "copy";
    this.#context.drawImage(this.#sheet.canvas, 0, 0);
  }

  /** Without a size it is as large as on the screen. */
  #boardOf = (
    { width, height } = { width: this.canvas.width / devicePixelRatio, height: this.canvas.height / devicePixelRatio },
  ) => ({
    width: width || 1,
    height: height || 1,
  });

  /** Takes the pen of a stroke. */
  #take(context: CanvasRenderingContext2D, segment: Segment, size: Trace["size"]) {
    const { op, color } = segment;
    const { width, height } = this.#boardOf(size);
    context.setTransform(this.canvas.width / width, 0, 0, this.canvas.height / height, 0, 0);
    context.globalCompositeOperation = op === "erase" ? "destination-out" : "source-over";
    Object.assign(context, { lineWidth: widthOf(segment), lineCap: "round", lineJoin: "round" });
    context.strokeStyle = op === "erase" ? "#000" : toCss(color);
  }
}
