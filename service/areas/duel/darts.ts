import type { Rules } from "./Rules";

/** Where a dart hit, in parts of the target's radius from its centre, and its score. */
export interface Throw {
  x: number;
  y: number;
  score: number;
}

/** When the player stopped the vertical line, and then the horizontal one: in milliseconds since each began to move. */
interface Aim {
  x: number;
  y: number;
}

/** How many darts each player throws. At a draw both throw again, up to `enough` darts each. */
export const dartsEach = 5;
const enough = 15;

/** How far the lines swing, in radii: a little beyond the edge. They get faster with each round. */
const reach = 1.12;
const swingOf = (round: number) => Math.max(1150, 2100 - round * 190);

/** The position of a line after `ms`. It begins at one edge. */
export const aimPositionAt = (ms: number, round: number) => -Math.cos((ms / swingOf(round)) * 2 * Math.PI) * reach;

const roundOf = (moves: readonly unknown[]) => Math.floor(moves.length / 2);

const scoreAt = (x: number, y: number) => Math.max(0, 10 - Math.floor(Math.hypot(x, y) * 10));

export const dartsScoreOf = (moves: readonly Throw[], side: number) =>
  moves.reduce((sum, { score }, index) => (index % 2 === side ? sum + score : sum), 0);

/** Random deviation of a throw. Without it a manipulated client could hit the centre each time. */
const tremor = 0.3;
const tremble = () => (Math.random() + Math.random() - 1) * tremor;

const isTime = (value: unknown): value is number => typeof value === "number" && value >= 0 && value < 60_000;

export const darts: Rules<Throw> = {
  seconds: 15,
  hasLuck: true,
  late: { x: 0, y: 1.4, score: 0 },
  judge(moves, wish) {
    const { x, y } = (wish ?? {}) as Partial<Aim>;
    if (!isTime(x) || !isTime(y)) return undefined;
    const [across, down] = [x, y].map((time) => aimPositionAt(time, roundOf(moves)) + tremble()) as [number, number];
    return { x: across, y: down, score: scoreAt(across, down) };
  },
  outcome(moves) {
    if (moves.length % 2 || moves.length < dartsEach * 2) return undefined;
    const lead = dartsScoreOf(moves, 0) - dartsScoreOf(moves, 1);
    if (lead === 0) return moves.length < enough * 2 ? undefined : 2;
    return lead > 0 ? 0 : 1;
  },
  /** Stops each line near the centre, which it crosses at three quarters of a swing: a little early or late, as people do. */
  think(moves, next): Aim {
    const swing = swingOf(roundOf(moves));
    const moment = () => swing * 0.75 + (next() + next() + next() - 1.5) * 95;
    return { x: moment(), y: moment() };
  },
};
