import { converge, type SpringConfig, springConfig } from "./springConfig";

interface Options extends Partial<SpringConfig> {
  toValue: number;
  bounciness?: number;
  speed?: number;
  /** Ends at the aim in place of swinging over it. */
  overshootClamping?: boolean;
}

const frame = 16;
const rest = 0.001;

/** The whole way of a spring, told at its start: the browser then plays it without a script, however busy the page is. */
export function springFrames(from: number, { toValue, overshootClamping, ...options }: Options) {
  const config = springConfig(options);
  const values = [from];
  let state = { position: from, velocity: 0 };
  const isOver = () => overshootClamping && (from < toValue ? state.position > toValue : state.position < toValue);
  while (!isOver() && Math.abs(state.velocity) + Math.abs(toValue - state.position) > rest) {
    state = converge(state, toValue, config, frame);
    values.push(state.position);
  }
  values[values.length - 1] = toValue;
  return { values, duration: (values.length - 1) * frame };
}
