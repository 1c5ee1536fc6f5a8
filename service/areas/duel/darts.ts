import type { Rules } from "./Rules";

/** Where a dart stuck, as parts of the target's radius from its middle, and what it counts. */
export interface Throw {
  x: number;
  y: number;
  score: number;
}

/** When he stopped the upright line, and then the level one: milliseconds from the first moment of each. */
interface Aim {
  x: number;
  y: number;
}

/** So many each. Who is level then throws again, until a pair decides or both have had enough. */
export const dartsEach = 5;
const enough = 15;

/** The lines swing a little over the edge, and faster with each round. */
const reach = 1.12;
const swingOf = (round: number) => Math.max(1150, 2100 - round * 190);

/** Where a line is after so many milliseconds: it begins at one edge. */
export const lineAt = (ms: number, round: number) => -Math.cos((ms / swingOf(round)) * 2 * Math.PI) * reach;

const roundOf = (moves: readonly unknown[]) => Math.floor(moves.length / 2);

const scoreAt = (x: number, y: number) => Math.max(0, 10 - Math.floor(Math.hypot(x, y) * 10));

export const totalOf = (moves: readonly Throw[], side: number) =>
  moves.reduce((sum, { score }, index) => (index % 2 === side ? sum + score : sum), 0);

/** No hand is quite still: a phone that names the best moments would hit the middle each time. */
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
    const [across, down] = [x, y].map((time) => lineAt(time, roundOf(moves)) + tremble()) as [number, number];
    return { x: across, y: down, score: scoreAt(across, down) };
  },
  outcome(moves) {
    if (moves.length % 2 || moves.length < dartsEach * 2) return undefined;
    const lead = totalOf(moves, 0) - totalOf(moves, 1);
    if (lead === 0) return moves.length < enough * 2 ? undefined : 2;
    return lead > 0 ? 0 : 1;
  },
  /** A quarter of a swing leads to the middle. His hand is late or early, as people's are. */
  think(moves, next): Aim {
    const swing = swingOf(roundOf(moves));
    const moment = () => swing * 0.75 + (next() + next() + next() - 1.5) * 95;
    return { x: moment(), y: moment() };
  },
};
