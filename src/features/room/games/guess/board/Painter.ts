import { lineWidthOf, strokeAreaOf } from "../../../../../../wire/trace/strokeAreaOf";
import type { Segment, Trace } from "../../../../../../wire/trace/Trace";
import { toCss } from "./pens";

type Point = Segment["points"][number];

function begin(context: CanvasRenderingContext2D, { x, y }: Point) {
  context.moveTo(x, y);
  context.lineTo(x + 0.01, y); // a line of no length would paint no dot
}

/** How many points are painted at once. A long line that crosses itself could freeze phones. */
const piece = 20;

/** Paints a smooth line through all points. Yields how much each piece has painted. */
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
    yield strokeAreaOf(segment, first, first + piece);
  }
}

/** Paints straight lines, from the last point that is painted already. */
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

/** Compares the points, because another phone sends all strokes again with each new one. */
const isSame = (one: Segment, other?: Segment) =>
  one === other ||
  (one.op === other?.op &&
    one.color === other.color &&
    one.strokeWidth === other.strokeWidth &&
    one.points.length === other.points.length &&
    one.points.every((point, index) => isSamePoint(point, other.points[index])));

/** How much is painted in one frame: a usual drawing at once, but never so much that a phone freezes. */
const maxPerFrame = { boards: 2, pieces: 30 };

/** Paints drawings on a canvas, scaled from the size of their own board. */
export class Painter {
  readonly #context: CanvasRenderingContext2D | null;
  /** The offscreen canvas on which a drawing is painted. Shown once the drawing is complete. */
  readonly #sheet: CanvasRenderingContext2D | null;
  #drawing: Trace = {};
  /** The strokes of the drawing that are on the sheet. The last one may be unfinished. */
  #begun: Segment[] = [];
  #pieces: Iterator<number> | undefined;
  #frame = 0;

  /** `isOwn`: drawn by the user on this phone, and therefore shown at once, however large it is. */
  constructor(
    readonly canvas: HTMLCanvasElement,
    readonly isOwn = false,
  ) {
    const sheet = canvas.cloneNode() as HTMLCanvasElement;
    [this.#context, this.#sheet] = [canvas.getContext("2d"), sheet.getContext("2d")];
    // browsers may lose the content of a canvas, on a busy phone or during its sleep
    for (const one of [canvas, sheet]) one.oncontextrestored = () => this.repaint();
  }

  /** Sizes the canvas in pixels of the screen. */
  fit(width: number, height: number) {
    Object.assign(this.canvas, { width: Math.round(width * devicePixelRatio), height: Math.round(height * devicePixelRatio) });
    this.repaint();
  }

  /** Paints the whole drawing again, on an empty canvas. */
  repaint() {
    this.#begin();
    this.#goOn();
  }

  /** Paints a drawing, but not again the strokes that are there already. */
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

  /** Paints the points of a stroke from index `first` on. */
  stroke(segment: Segment, size: Trace["size"], first: number) {
    if (!this.#context) return;
    this.#take(this.#context, segment, size);
    goOn(this.#context, segment.points, first);
  }

  #begin() {
    this.#begun = [];
    this.#pieces = undefined;
    const { width, height } = this.canvas;
    if (this.#sheet) Object.assign(this.#sheet.canvas, { width, height }); // setting its size empties a canvas
  }

  #goOn = () => {
    cancelAnimationFrame(this.#frame);
    const { width, height } = this.#boardOf(this.#drawing.size);
    this.#pieces ??= this.#paintRest();
    for (let left = 1; left > 0; ) {
      const { done, value } = this.#pieces.next();
      if (done) return this.#show();
      if (!this.isOwn) left -= value / (width * height * maxPerFrame.boards) + 1 / maxPerFrame.pieces;
    }
    this.#frame = requestAnimationFrame(this.#goOn);
  };

  /** Paints the remaining strokes. A newer drawing may replace this one if it begins with the same ones. */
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
    if (!this.#context || !this.#sheet || !width || !height) return; // painted again once it has a size
    this.#context.resetTransform();
    this.#context.globalCompositeOperation = "copy";
    this.#context.drawImage(this.#sheet.canvas, 0, 0);
  }

  /** The size of the board that a drawing was made on. By default this canvas's own, in CSS pixels. */
  #boardOf = (
    { width, height } = { width: this.canvas.width / devicePixelRatio, height: this.canvas.height / devicePixelRatio },
  ) => ({
    width: width || 1,
    height: height || 1,
  });

  /** Prepares the context for a stroke: its pen, and the scale of its board. */
  #take(context: CanvasRenderingContext2D, segment: Segment, size: Trace["size"]) {
    const { op, color } = segment;
    const { width, height } = this.#boardOf(size);
    context.setTransform(this.canvas.width / width, 0, 0, this.canvas.height / height, 0, 0);
    context.globalCompositeOperation = op === "erase" ? "destination-out" : "source-over";
    Object.assign(context, { lineWidth: lineWidthOf(segment), lineCap: "round", lineJoin: "round" });
    context.strokeStyle = op === "erase" ? "#000" : toCss(color);
  }
}
