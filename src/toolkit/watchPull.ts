interface Pull {
  handle: HTMLElement;
  /** The direction of the pull: down or to the right. */
  along: "clientX" | "clientY";
  /** Whether the opposite direction is also possible: up or to the left. */
  both?: boolean;
  /** A `Spring`, or anything else that follows a finger. */
  spring: { readonly value: number; hold(value: number): void };
  /** Called when a finger goes down. False leaves the touch to the browser. */
  mayStart?(finger: Touch): boolean;
  /** How far the spring follows a finger that has moved by `distance`. */
  give?(distance: number): number;
  /** Called with the speed in points a second. */
  onRelease(speed: number): void;
}

/**
 * Whether CSS can reserve single directions of a touch for the app, as in Chromium. In Safari the app cancels each move event
 * instead, which in Chromium would cost every second frame.
 */
const passive = globalThis.CSS?.supports("touch-action", "pan-down");

/** Lets a finger pull a spring. If its first move goes another way, the browser gets the whole touch. */
export function watchPull(
  { handle, along, both, spring, mayStart, give = (distance) => distance, onRelease }: Pull,
  signal: AbortSignal,
) {
  const across = along === "clientX" ? "clientY" : "clientX";
  let start: Touch | undefined;
  let pulledFrom: number | undefined;
  let trail: { at: number; place: number }[] = [];
  const finger = ({ touches }: TouchEvent) => [...touches].find(({ identifier }) => identifier === start?.identifier);

  const begin = ({ touches: [first, ...others] }: TouchEvent) => {
    if (pulledFrom === undefined) start = first && !others.length && mayStart?.(first) !== false ? first : undefined;
  };
  const move = (event: TouchEvent) => {
    const now = finger(event);
    if (!start || !now) return;
    const distance = now[along] - start[along];
    if (pulledFrom === undefined) {
      const taken =
        (passive || event.cancelable) && (both ? Math.abs(distance) : distance) > Math.abs(now[across] - start[across]);
      if (!taken) {
        start = undefined;
        return;
      }
      pulledFrom = spring.value;
      trail = [];
    }
    if (!passive) event.preventDefault();
    trail = [...trail.filter(({ at }) => at > event.timeStamp - 80), { at: event.timeStamp, place: now[along] }];
    spring.hold(pulledFrom + give(both ? distance : Math.max(0, distance)));
  };
  const end = (event: TouchEvent) => {
    if (pulledFrom === undefined || finger(event)) return;
    pulledFrom = undefined;
    const [first, last] = [trail[0], trail.at(-1)];
    const flung = first && last && last.at > first.at && event.timeStamp - last.at < 80;
    onRelease(flung ? ((last.place - first.place) / (last.at - first.at)) * 1e3 : 0);
  };
  handle.addEventListener("touchstart", begin, { signal, passive: true });
  handle.addEventListener("touchmove", move, { signal, passive });
  handle.addEventListener("touchend", end, { signal });
  handle.addEventListener("touchcancel", end, { signal });
}
