import { makeAutoObservable } from "mobx";
import { sleep } from "../../toolkit/timers";
import { type SpringOptions, springConfig, springStateAfter } from "./springConfig";

type OnUpdate = (finished: boolean) => void;

/** A number that an animation changes and a small component draws. */
export class ValueAnimation {
  value: number;

  constructor(readonly initial: number) {
    this.value = initial;
    makeAutoObservable(this, { initial: false });
  }

  reset() {
    this.value = this.initial;
  }

  set(value: number) {
    this.value = value;
  }
}

/** A spring, a pause, or a sequence of both. `start` restarts it if it is running. */
abstract class Ani {
  #run: AbortController | undefined;

  constructor(readonly onUpdate: OnUpdate = () => {}) {}

  protected abstract run(life: AbortSignal, onStep: () => void): Promise<void>;

  start(): this {
    this.stop();
    const run = new AbortController();
    this.#run = run;
    this.play(run.signal).catch((error) => run.signal.aborted || reportError(error));
    return this;
  }

  stop() {
    this.#run?.abort();
  }

  /** Runs the animation. Calls `onUpdate` with false at each step, and with true at the end unless `life` has ended. */
  async play(life: AbortSignal, onStep = () => {}) {
    const step = () => {
      this.onUpdate(false);
      onStep();
    };
    await this.run(life, step);
    life.throwIfAborted();
    this.onUpdate(true);
  }
}

interface Options extends SpringOptions {
  onUpdate?: OnUpdate;
}

const frame = () => new Promise<number>((done) => requestAnimationFrame(() => done(performance.now())));
const maxGap = 64;
const rest = 0.001;

class SpringAnimation extends Ani {
  constructor(
    readonly value: ValueAnimation,
    readonly options: Options,
  ) {
    super(options.onUpdate);
  }

  protected override async run(life: AbortSignal, onStep: () => void) {
    const { toValue, overshootClamping } = this.options;
    const config = springConfig(this.options);
    const from = this.value.value;
    let state = { position: from, velocity: 0 };
    for (let last = performance.now(), now = last; ; last = now, now = await frame()) {
      life.throwIfAborted();
      state = springStateAfter(state, toValue, config, Math.min(maxGap, Math.round(now - last)));
      this.value.set(state.position);
      onStep();
      life.throwIfAborted();
      const isOver = overshootClamping && (from < toValue ? state.position > toValue : state.position < toValue);
      if (isOver || (Math.abs(state.velocity) <= rest && Math.abs(toValue - state.position) <= rest)) break;
    }
    this.value.set(toValue);
    onStep();
  }
}

class DelayAnimation extends Ani {
  constructor(readonly duration: number) {
    super();
  }

  protected override run(life: AbortSignal) {
    return sleep(this.duration, life);
  }
}

class Sequence extends Ani {
  constructor(
    readonly steps: Ani[],
    onUpdate?: OnUpdate,
  ) {
    super(onUpdate);
  }

  protected override async run(life: AbortSignal, onStep: () => void) {
    for (const step of this.steps) await step.play(life, onStep);
  }
}

/** Animations of several steps, such as a spring in, a pause and a spring out. Begin them with `start`. */
export const Animated = {
  value: (value: number) => new ValueAnimation(value),
  spring: (value: ValueAnimation, options: Options) => new SpringAnimation(value, options),
  /** In milliseconds. */
  delay: (duration: number) => new DelayAnimation(duration),
  sequence: (steps: Ani[], onUpdate?: OnUpdate) => new Sequence(steps, onUpdate),
};
