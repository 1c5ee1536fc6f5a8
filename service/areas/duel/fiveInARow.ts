import type { Rules } from "./Rules";

/** The number of lines in each direction. A move is the number of a point: 0 at the upper left, then row by row. */
export const boardLines = 11;

const directions = [
  [1, 0],
  [0, 1],
  [1, 1],
  [1, -1],
] as const;

/** The point at a column and row, or -1 outside of the board. */
export const pointAt = (x: number, y: number) => (x >= 0 && y >= 0 && x < boardLines && y < boardLines ? y * boardLines + x : -1);

/** The stones of `own` that follow a point in one direction without a gap. */
function run(own: ReadonlySet<number>, point: number, dx: number, dy: number): number[] {
  const found: number[] = [];
  let [x, y] = [(point % boardLines) + dx, Math.floor(point / boardLines) + dy];
  while (own.has(pointAt(x, y))) {
    found.push(pointAt(x, y));
    [x, y] = [x + dx, y + dy];
  }
  return found;
}

const stonesOf = (moves: readonly number[], side: number) => new Set(moves.filter((_, index) => index % 2 === side));

/** The winning stones, from one end to the other. */
export function winningRow(moves: readonly number[]): number[] | undefined {
  const last = moves.at(-1);
  if (last === undefined) return undefined;
  const own = stonesOf(moves, (moves.length - 1) % 2);
  return directions
    .map(([dx, dy]) => [...run(own, last, -dx, -dy).reverse(), last, ...run(own, last, dx, dy)])
    .find((row) => row.length >= 5);
}

/** The value of a row, by its length and its number of free ends. */
const worths = [
  [0, 0, 0],
  [0, 1, 2],
  [0, 6, 16],
  [0, 30, 120],
  [0, 140, 900],
  [9000, 9000, 9000],
];

function worthOf(own: ReadonlySet<number>, other: ReadonlySet<number>, point: number): number {
  let sum = 0;
  for (const [dx, dy] of directions) {
    const [back, on] = [run(own, point, -dx, -dy), run(own, point, dx, dy)];
    const [x, y] = [point % boardLines, Math.floor(point / boardLines)];
    const ends = [
      pointAt(x - dx * (back.length + 1), y - dy * (back.length + 1)),
      pointAt(x + dx * (on.length + 1), y + dy * (on.length + 1)),
    ];
    const free = ends.filter((end) => end >= 0 && !other.has(end)).length;
    sum += worths[Math.min(5, back.length + on.length + 1)]?.[free] ?? 0;
  }
  return sum;
}

/** Five in a row on a small board. */
export const fiveInARow: Rules<number> = {
  seconds: 30,
  judge: (moves, wish) =>
    typeof wish === "number" && Number.isInteger(wish) && wish >= 0 && wish < boardLines ** 2 && !moves.includes(wish)
      ? wish
      : undefined,
  outcome(moves) {
    if (winningRow(moves)) return moves.length % 2 ? 0 : 1;
    return moves.length === boardLines ** 2 ? 2 : undefined;
  },
  /** Chooses a simulated player's move. He sees rows, but no traps, and sometimes overlooks something. */
  think(moves, next) {
    const [own, other] = [stonesOf(moves, moves.length % 2), stonesOf(moves, 1 - (moves.length % 2))];
    const free = Array.from({ length: boardLines ** 2 }, (_, point) => point).filter((point) => !moves.includes(point));
    const fromMiddle = (point: number) => Math.hypot((point % boardLines) - 5, Math.floor(point / boardLines) - 5);
    const values = free.map((point) => {
      const value = worthOf(own, other, point) * 1.1 + worthOf(other, own, point);
      return { point, value: value * (0.7 + next() * 0.3) - fromMiddle(point) * 0.2 };
    });
    return values.reduce((best, one) => (one.value > best.value ? one : best)).point;
  },
};
