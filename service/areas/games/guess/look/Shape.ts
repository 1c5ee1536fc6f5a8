import type { Dot } from "./spread";

/** Half of the square in which shapes are compared, in their own size, and its fields in a row. */
const half = 2.5;
const fields = 40;
const perField = fields / (2 * half);
/** A line that runs another way counts as farther off: so much for 45 degrees. */
const turned = 0.25;

/** A drawing that others are held beside: it knows from each place how far its next line is that runs the same way. */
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

  /** How far these dots are from its lines, on average. They may be moved and enlarged before, and turned over by a negative `wide`. */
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
