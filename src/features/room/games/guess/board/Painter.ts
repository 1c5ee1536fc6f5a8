import type { Segment, Trace } from "../../../../../../wire/trace/Trace";
import { toCss } from "./pens";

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

  /** Softly through all its points, or only what came since the first ones. */
  stroke({ op, strokeWidth, color, points }: Segment, size: Trace["size"], first = 0) {
    const context = this.#context;
    const { width, height } = this.canvas;
    if (!context || !width || !height) return;
    const scale = size ? [width / (size.width || 1), height / (size.height || 1)] : [devicePixelRatio, devicePixelRatio];
    context.setTransform(scale[0] ?? 1, 0, 0, scale[1] ?? 1, 0, 0);
    context.globalCompositeOperation = op === "erase" ? "destination-out" : "source-over";
    Object.assign(context, { lineWidth: strokeWidth, lineCap: "round", lineJoin: "round" });
    context.strokeStyle = op === "erase" ? "#000" : toCss(color);
    context.beginPath();
    for (let index = first; index < points.length; index++) {
      const { start, x, y } = points[index] as Segment["points"][number];
      const [last, next] = [points[index - 1], points[index + 1]];
      if (start || !last) {
        context.moveTo(x, y);
        context.lineTo(x + 0.01, y); // a line to its own beginning would paint no dot
      } else if (first) {
        if (index === first) context.moveTo(last.x, last.y);
        context.lineTo(x, y);
      } else if (next && !next.start) context.quadraticCurveTo(x, y, (x + next.x) / 2, (y + next.y) / 2);
      else context.lineTo(x, y);
    }
    context.stroke();
  }
}
