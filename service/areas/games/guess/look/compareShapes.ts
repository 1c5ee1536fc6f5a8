import type { Shape } from "./Shape";

const sizes = [1, 0.85, 1.18];
const moves = [-0.2, 0, 0.2];
/** The difference from which on trying other positions is not worth the time. */
const hopeless = 0.28;

/** How much a drawing differs from a known one. Surplus lines count a little more than missing ones. */
export function compareShapes(drawn: Shape, known: Shape): number {
  let least = Number.POSITIVE_INFINITY;
  let [wide, high] = [1, 1];
  const attempt = (wider: number, higher: number, right: number, down: number) => {
    const more = 0.6 * known.farFrom(drawn.dots, wider, higher, right, down);
    if (more >= least) return;
    const far = more + 0.4 * drawn.farFrom(known.dots, 1 / wider, 1 / higher, -right / wider, -down / higher);
    if (far < least) [least, wide, high] = [far, wider, higher];
  };
  for (const size of sizes) for (const side of [1, -1]) attempt(size * side, size, 0, 0);
  const [bestWide, bestHigh] = [wide, high];
  if (least < hopeless) for (const right of moves) for (const down of moves) attempt(bestWide, bestHigh, right, down);
  return least;
}
