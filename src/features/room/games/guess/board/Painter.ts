import type { Segment, Trace } from "../../../../../../wire/trace/Trace";
import { toCss } from "./pens";

type Point = Segment["points"][number];

function begin(context: CanvasRenderingContext2D, { x, y }: Point) {
  context.moveTo(x, y);
  context.lineTo(x + 0.01, y); // a line to its own beginning would paint no dot
}

/** So many points are painted at once: a long line that crosses itself on purpose would stop the phones of all who see it. */
const piece = 20;

/** Softly through all points. */
function curve(context: CanvasRenderingContext2D, points: readonly Point[]) {
  let pen = { x: 0, y: 0 };
  for (const [index, point] of points.entries()) {
    const { start, x, y } = point;
    const next = points[index + 1];
    if (index && index % piece === 0) {
      context.stroke();
      context.beginPath();
      context.moveTo(pen.x, pen.y);
    }
    const goesOn = index > 0 && !start;
    pen = goesOn && next && !next.start ? { x: (x + next.x) / 2, y: (y + next.y) / 2 } : point;
    if (goesOn) context.quadraticCurveTo(x, y, pen.x, pen.y);
    else begin(context, point);
  }
}

/** Straight from the last point that was painted before. */
function goOn(context: CanvasRenderingContext2D, points: readonly Point[], first: number) {
  const last = points[first - 1];
  if (last) context.moveTo(last.x, last.y);
  for (const point of points.slice(first)) {
    if (point.start) begin(context, point);
    else context.lineTo(point.x, point.y);
  }
}

/** Paints drawings on a canvas, stretched from the board that they come from. */
export class Painter {
  readonly #context: CanvasRenderingContext2D | null;
  #painted: Trace = {};

  constructor(readonly canvas: HTMLCanvasElement) {
    this.#context = canvas.getContext("2d");
  }

  /** As sharp as the screen. */
  fit(width: number, height: number) {
    Object.assign(this.canvas, { width: Math.round(width * devicePixelRatio), height: Math.round(height * devicePixelRatio) });
    this.repaint();
  }

  /** The canvas is empty: what it had shown stands there again. */
  repaint() {
    const drawing = this.#painted;
    this.#painted = {};
    this.paint(drawing);
  }

  /** Strokes that are there already are not painted again. */
  paint(trace: Trace = {}) {
    const { segments: old = [] } = this.#painted;
    const { segments = [] } = trace;
    const goesOn = old.every((segment, index) => segment === segments[index]);
    this.#painted = trace;
    if (!goesOn) this.clear();
    for (const segment of segments.slice(goesOn ? old.length : 0)) this.stroke(segment, trace.size);
  }

  clear() {
    const { width, height } = this.canvas;
    this.#context?.resetTransform();
    this.#context?.clearRect(0, 0, width, height);
  }

  /** All of it, or only what came since the first points. */
  stroke({ op, strokeWidth, color, points }: Segment, size: Trace["size"], first = 0) {
    const context = this.#context;
    const { width, height } = this.canvas;
    if (!context || !width || !height) return;
    const across = size ? width / (size.width || 1) : devicePixelRatio;
    const down = size ? height / (size.height || 1) : devicePixelRatio;
    context.setTransform(across, 0, 0, down, 0, 0);
    context.globalCompositeOperation = op === "erase" ? "destination-out" : "source-over";
    Object.assign(context, { lineWidth: strokeWidth, lineCap: "round", lineJoin: "round" });
    context.strokeStyle = op === "erase" ? "#000" : toCss(color);
    context.beginPath();
    if (first) goOn(context, points, first);
    else curve(context, points);
    context.stroke();
  }
}
