import { controlSelector } from "./controlSelector";
import { reactionMs } from "./ignoreTaps";

/** An impatient finger taps again sooner. */
const pace = 550;
/** Time after which a control was seen, also by a user who taps without a pause. */
const recognition = 1000;
/** What comes later finds the finger elsewhere. */
const longest = 3000;

/** What the last tap has set off. */
export interface Effects {
  /** It takes its time, and would cost as much again. */
  works: boolean;
  /** To what its user has seen before. */
  leadsBack: boolean;
}

interface Sight {
  thing: HTMLElement;
  words: string;
}

/** Whoever taps beside the middle of a wheel, or at the end of a row of tabs, goes on step by step. */
const choices = "[role=listbox], [role=tablist]";

/** A button may be kept for what another one said. One that only counts stays what it is. */
const wordsOf = (thing: HTMLElement) =>
  thing.matches(controlSelector) ? (thing.ariaLabel ?? thing.textContent).replace(/\d+/g, "") : "";

function sightAt(x: number, y: number): Sight | undefined {
  const at = document.elementFromPoint(x, y);
  const thing = at?.closest<HTMLElement>(choices) ?? at?.closest<HTMLElement>(`${controlSelector}, [data-kind]`);
  return thing ? { thing, words: wordsOf(thing) } : undefined;
}
const isSame = (one?: Sight, other?: Sight) => one?.thing === other?.thing && one?.words === other?.words;

/**
 * Watches the place that was tapped last. What comes to stand there instead is not what the finger wanted: it rests until it has
 * been seen, and until the finger has paused. Where the same thing stays, taps may be as quick as they like.
 */
export function watchSpot(signal: AbortSignal, last: Effects) {
  const spot = { x: 0, y: 0, tapped: -1e4 };
  let wanted: Sight | undefined;
  let seen: Sight | undefined;
  let came = 0;
  let heard = 0;
  let frame = 0;
  let answer = 0;

  /** What a control says at once is its own answer: a switch may be turned back as quickly. */
  const handleMessage = () => {
    answer = 0;
    if (wanted) wanted.words = wordsOf(wanted.thing);
  };

  const look = (now: number) => {
    const sight = sightAt(spot.x, spot.y);
    if (!sight || isSame(sight, seen)) return;
    delete seen?.thing.dataset.rests;
    seen = sight;
    came = now;
  };
  /** Whether taps may still mean the earlier control. Its work may cost money: then only a pause ends that. */
  const isImpatient = (at: number) => at < spot.tapped + pace && (last.works || at < came + recognition);
  const rests = (at: number) => !isSame(seen, wanted) && (at < came + reactionMs || (!last.leadsBack && isImpatient(at)));
  const forget = () => {
    cancelAnimationFrame(frame);
    clearTimeout(answer);
    delete seen?.thing.dataset.rests;
    wanted = seen = undefined;
  };
  const watch = () => {
    const now = performance.now();
    if (now > heard + longest) return forget();
    look(now);
    seen?.thing.toggleAttribute("data-rests", rests(now));
    frame = requestAnimationFrame(watch);
  };
  signal.addEventListener("abort", forget);

  return {
    /** The finger moves what it sees. */
    forget,
    /** Whether a tap meets what its finger can't have wanted. */
    strays({ clientX: x, clientY: y, timeStamp, detail, pointerType }: PointerEvent) {
      const isFirst = pointerType === "mouse" && detail === 1; // browsers do not count the taps of a finger
      const isThere = !isFirst && Math.hypot(x - spot.x, y - spot.y) < 20;
      heard = performance.now(); // a busy page hears of a tap long after it
      if (answer) handleMessage();
      if (isThere && wanted) look(performance.now()); // a busy page may have drawn nothing since
      const isStray = isThere && (rests(timeStamp) || (last.works && timeStamp - spot.tapped < reactionMs));
      spot.tapped = timeStamp;
      if (isStray) return true;
      forget();
      Object.assign(spot, { x, y });
      wanted = seen = sightAt(x, y);
      if (!wanted) return false;
      answer = window.setTimeout(handleMessage);
      watch();
      return false;
    },
  };
}
