interface SpringConfig {
  tension: number;
  friction: number;
}

/** The feel of a spring, given by designers as tension and friction, or as bounciness and speed. */
interface SpringFeel extends Partial<SpringConfig> {
  bounciness?: number;
  speed?: number;
}

export interface SpringOptions extends SpringFeel {
  toValue: number;
  /** Ends at `toValue` in place of overshooting it. */
  overshootClamping?: boolean;
}

const fromOrigami = (tension: number, friction: number): SpringConfig => ({
  tension: (tension - 30) * 3.62 + 194,
  friction: (friction - 8) * 3 + 25,
});

/** The minimum friction at which a spring of this tension does not bounce. */
function frictionWithoutBounce(tension: number) {
  const cubic = (a: number, b: number, c: number, d: number) => ((a * tension + b) * tension + c) * tension + d;
  if (tension <= 18) return cubic(0.0007, -0.031, 0.64, 1.28);
  if (tension <= 44) return cubic(0.000044, -0.006, 0.36, 2);
  return cubic(0.00000045, -0.000332, 0.1078, 5.84);
}

export function springConfig({ bounciness, speed, tension = 40, friction = 7 }: SpringFeel): SpringConfig {
  if (bounciness === undefined && speed === undefined) return fromOrigami(tension, friction);
  const bounce = ((bounciness ?? 8) / 1.7 / 20) * 0.8;
  const origamiTension = 0.5 + ((speed ?? 12) / 1.7 / 20) * 199.5;
  const eased = 2 * bounce - bounce ** 2;
  return fromOrigami(origamiTension, eased * 0.01 + (1 - eased) * frictionWithoutBounce(origamiTension));
}

export interface SpringState {
  position: number;
  velocity: number;
}

/**
 * State of the spring after some whole milliseconds, by the Runge-Kutta method in steps of 1 ms.
 * Unlike in the textbook, every step uses the force at `from` as its first one.
 */
export function springStateAfter(
  from: SpringState,
  aim: number,
  { tension, friction }: SpringConfig,
  milliseconds: number,
): SpringState {
  const seconds = 0.001;
  let { position, velocity } = from;
  const pull = (at: SpringState) => tension * (aim - at.position) - friction * at.velocity;
  const first = pull(from);
  for (let step = 0; step < milliseconds; step++) {
    const half = (speed: number, force: number): SpringState => ({
      position: position + (speed * seconds) / 2,
      velocity: velocity + (force * seconds) / 2,
    });
    const second = half(velocity, first);
    const third = half(second.velocity, pull(second));
    const fourth = half(third.velocity, pull(third));
    position += ((velocity + 2 * (second.velocity + third.velocity) + fourth.velocity) / 6) * seconds;
    velocity += ((first + 2 * (pull(second) + pull(third)) + pull(fourth)) / 6) * seconds;
  }
  return { position, velocity };
}
