import { controls } from "./controls";
import { reaction } from "./rest";

/** An impatient finger taps again sooner. */
const pace = 450;
/** What comes later finds the finger elsewhere. */
const longest = 3000;

interface Sight {
  thing: HTMLElement;
  words: string;
}

/** A button may be kept for what another one said. One that only counts stays what it is. */
function sightAt(x: number, y: number): Sight | undefined {
  const thing = document.elementFromPoint(x, y)?.closest<HTMLElement>(`${controls}, [data-kind]`);
  if (!thing) return undefined;
  return { thing, words: thing.matches(controls) ? (thing.ariaLabel ?? thing.textContent).replace(/\d+/g, "") : "" };
}
const isSame = (one?: Sight, other?: Sight) => one?.thing === other?.thing && one?.words === other?.words;

/**
 * Watches the place that was tapped last. What comes to stand there instead is not what the finger wanted: it rests until it has
 * been seen, and until the finger has paused. Where nothing has changed, taps may be as quick as they like.
 */
export function watchSpot(signal: AbortSignal) {
  const spot = { x: 0, y: 0, tapped: -1e4 };
  let wanted: Sight | undefined;
  let seen: Sight | undefined;
  let came = 0;
  let frame = 0;

  const look = (now: number) => {
    const sight = sightAt(spot.x, spot.y);
    if (!sight || isSame(sight, seen)) return;
    delete seen?.thing.dataset.rests;
    seen = sight;
    came = now;
  };
  const rests = (at: number) => !isSame(seen, wanted) && at < Math.max(came + reaction, spot.tapped + pace);
  const forget = () => {
    cancelAnimationFrame(frame);
    delete seen?.thing.dataset.rests;
    wanted = seen = undefined;
  };
  const watch = () => {
    const now = performance.now();
    if (now > spot.tapped + longest) return forget();
    look(now);
    seen?.thing.toggleAttribute("data-rests", rests(now));
    frame = requestAnimationFrame(watch);
  };
  signal.addEventListener("abort", forget);

  return {
    /** The finger moves what it sees. */
    forget,
    /** Whether a tap meets what its finger can't have wanted. `hasBegun`: the last one works, and would cost as much again. */
    strays({ clientX: x, clientY: y, timeStamp, detail, pointerType }: PointerEvent, hasBegun: boolean) {
      const isFirst = pointerType === "mouse" && detail === 1; // browsers do not count the taps of a finger
      const isThere = !isFirst && Math.hypot(x - spot.x, y - spot.y) < 20;
      if (isThere && wanted) look(performance.now()); // a busy page may have drawn nothing since
      const isStray = isThere && (rests(timeStamp) || (hasBegun && timeStamp - spot.tapped < reaction));
      spot.tapped = timeStamp;
      if (isStray) return true;
      forget();
      Object.assign(spot, { x, y });
      wanted = seen = sightAt(x, y);
      if (wanted) watch();
      return false;
    },
  };
}
