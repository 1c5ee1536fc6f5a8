import type { Dot } from "./sampleDots";

/**
 * Shapes are scaled to size 1 and compared on a square grid. `half` is half its side, `fields` the number of cells in a row.
 */
const half = 2.5;
const fields = 40;
const perField = fields / (2 * half);
/** Distance that is added to a line for each 45 degrees by which its direction differs. */
const turned = 0.25;

/** A drawing to compare others with. Stores for each cell how far away the next line of each direction is. */
export class Shape {
  readonly #far = new Float32Array(4 * fields * fields);

  constructor(readonly dots: readonly Dot[]) {
    const least = new Float64Array(4);
    for (let field = 0; field < fields * fields; field++) {
      const x = ((field % fields) + 0.5) / perField - half;
      const y = (Math.floor(field / fields) + 0.5) / perField - half;
      least.fill(80);
      for (const dot of dots) {
        const far = (dot.x - x) ** 2 + (dot.y - y) ** 2;
        if (far < (least[dot.way] as number)) least[dot.way] = far;
      }
      const [level = 0, falling = 0, upright = 0, rising = 0] = least.map(Math.sqrt);
      const set = (way: number, same: number, beside: number, across: number) => {
        this.#far[way * fields * fields + field] = Math.min(same, beside + turned, across + 2 * turned);
      };
      set(0, level, Math.min(falling, rising), upright);
      set(1, falling, Math.min(level, upright), rising);
      set(2, upright, Math.min(falling, rising), level);
      set(3, rising, Math.min(level, upright), falling);
    }
  }

  /**
   * The average distance of these dots from the shape's lines, after scaling and moving them. A negative `wide`
   * mirrors them.
   */
  farFrom(dots: readonly Dot[], wide: number, high: number, right: number, down: number): number {
    let sum = 0;
    for (const { x, y, way } of dots) {
      const column = (x * wide + right + half) * perField;
      const row = (y * high + down + half) * perField;
      const seen = wide < 0 && way % 2 ? 4 - way : way; // falling lines rise in a mirror
      const place = (row < 0 ? 0 : row >= fields ? fields - 1 : row | 0) * fields;
      const field = place + (column < 0 ? 0 : column >= fields ? fields - 1 : column | 0);
      sum += this.#far[seen * fields * fields + field] as number;
    }
    return sum / dots.length;
  }
}
