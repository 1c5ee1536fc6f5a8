import { type SpringOptions, type SpringState, springConfig, springStateAfter } from "./springConfig";

const frame = 16;
const rest = 0.001;

/** Computed states of springs on their way from 1 to 0, by config. Other distances are scaled from them. */
const ways = new Map<string, SpringState[]>();

/** All frames of a spring, computed at its start, so that it runs smoothly on a busy page. */
export function springFrames(from: number, { toValue, overshootClamping, ...options }: SpringOptions) {
  const config = springConfig(options);
  const kind = JSON.stringify(config);
  const way = ways.get(kind) ?? [{ position: 1, velocity: 0 }];
  ways.set(kind, way);
  const distance = from - toValue;
  const isOver = ({ position, velocity }: SpringState) =>
    (overshootClamping && position < 0) || (Math.abs(velocity) + Math.abs(position)) * Math.abs(distance) <= rest;
  const values: number[] = [];
  for (let state = way[0]; state; state = way[values.length] ??= springStateAfter(state, 0, config, frame)) {
    if (isOver(state)) break;
    values.push(toValue + distance * state.position);
  }
  return { values: [...values, toValue], duration: values.length * frame };
}
