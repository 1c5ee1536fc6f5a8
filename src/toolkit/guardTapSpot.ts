import { controlSelector } from "./controlSelector";
import { userReactionMs } from "./ignoreTaps";

/** A tap that follows the last one sooner than this is an impatient repetition. In milliseconds. */
const pace = 550;
/** Time after which a new control has been seen, even by a user who taps without a pause. */
const recognition = 1000;
/** How long a spot is watched after a tap, in milliseconds. */
const watchTime = 3000;

/** What the last tap has started. */
export interface TapEffects {
  /** Whether the tap started work that takes time. A repeated tap could cost the user again. */
  works: boolean;
  /** Whether the tap led back to what the user has seen before. */
  leadsBack: boolean;
}

interface Sight {
  thing: HTMLElement;
  words: string;
}

/** Controls on which quick taps in one place are wanted, such as those that turn a wheel. */
const choices = "[role=listbox], [role=tablist]";

/**
 * The label of a control, since React may reuse a button for another
 * purpose. Without digits, as a counter stays the same control.
 */
const wordsOf = (thing: HTMLElement) =>
  thing.matches(controlSelector) ? (thing.ariaLabel ?? thing.textContent).replace(/\d+/g, "") : "";

function sightAt(x: number, y: number): Sight | undefined {
  const at = document.elementFromPoint(x, y);
  const thing = at?.closest<HTMLElement>(choices) ?? at?.closest<HTMLElement>(`${controlSelector}, [data-kind]`);
  return thing ? { thing, words: wordsOf(thing) } : undefined;
}
const isSame = (one?: Sight, other?: Sight) => one?.thing === other?.thing && one?.words === other?.words;

/**
 * Watches the place of the last tap. A control that appears there was not what
 * the finger wanted: it takes no taps until it has been seen and the finger has
 * paused. Where the same control stays, taps may be as quick as the user likes.
 */
export function guardTapSpot(signal: AbortSignal, last: TapEffects) {
  const spot = { x: 0, y: 0, tapped: -1e4 };
  let wanted: Sight | undefined;
  let seen: Sight | undefined;
  let came = 0;
  let heard = 0;
  let frame = 0;
  let answer = 0;

  /** Accepts the tapped control's new label as its own, so that a switch may be turned back at once. */
  const acceptLabel = () => {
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
  /**
   * Whether a tap may still be meant for the earlier control. If that one started work, only a pause between taps ends this.
   */
  const isImpatient = (at: number) => at < spot.tapped + pace && (last.works || at < came + recognition);
  const rests = (at: number) => !isSame(seen, wanted) && (at < came + userReactionMs || (!last.leadsBack && isImpatient(at)));
  const forget = () => {
    cancelAnimationFrame(frame);
    clearTimeout(answer);
    delete seen?.thing.dataset.rests;
    wanted = seen = undefined;
  };
  const watch = () => {
    const now = performance.now();
    if (now > heard + watchTime) return forget();
    look(now);
    seen?.thing.toggleAttribute("data-rests", rests(now));
    frame = requestAnimationFrame(watch);
  };
  signal.addEventListener("abort", forget);

  return {
    /** Stops watching, for a user who scrolls or types and so sees what is there now. */
    forget,
    /** Whether a tap hits a control that its user cannot have meant. `at`: when he tapped, for a slow tap its beginning. */
    strays({ clientX: x, clientY: y, timeStamp, detail, pointerType }: PointerEvent, at: number) {
      const isFirst = pointerType === "mouse" && detail === 1; // `detail` counts the clicks of a mouse, but not the taps of a finger
      const isThere = !isFirst && Math.hypot(x - spot.x, y - spot.y) < 20;
      heard = performance.now(); // not `timeStamp`, which is long past if a busy page handles the tap late
      if (answer) acceptLabel();
      if (isThere && wanted) look(performance.now()); // a busy page may have skipped the frames in which `watch` looks
      const isStray = isThere && (rests(at) || (last.works && at - spot.tapped < userReactionMs));
      spot.tapped = timeStamp;
      if (isStray) return true;
      forget();
      Object.assign(spot, { x, y });
      wanted = seen = sightAt(x, y);
      if (!wanted) return false;
      answer = window.setTimeout(acceptLabel);
      watch();
      return false;
    },
  };
}
