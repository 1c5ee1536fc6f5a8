import { reaction } from "mobx";
import { skipNextMotion } from "./motionLevel";
import type { Entry, PageStack } from "./PageStack";

const maxEntries = 40; // Chromium forgets the oldest of more than 50 entries
/** Safari skips history entries made without a recent touch. In other browsers one touch is enough for all entries. */
const isWebKit = navigator.vendor.startsWith("Apple");
/** Firefox skips all entries during which nothing was touched, other browsers those made between back and the next touch. */
const isFirefox = !navigator.vendor;

/** A history entry that an iframe has made. Once its page is closed, going back to it does nothing. */
export interface FrameStep {
  page: Entry | undefined;
  /** The app's last position in the history below this entry. */
  below: number;
}

let cover = (_: boolean): FrameStep | undefined => undefined;
/**
 * Brings the next press of back to the app after an iframe has navigated. `isBack`: replaces the entries ahead, which could
 * submit a form again.
 */
export const guardFrameStep = (isBack = false) => cover(isBack);

let uncover = (_: FrameStep) => {};
/** Takes an iframe back to its page before this entry, past the entry that the app has added on top. */
export const revertFrameStep = (step: FrameStep) => uncover(step);

/**
 * Keeps enough entries in the browser's history: one for each press of back that the app must handle, and none at home, where a
 * press leaves the app. Closing a page removes none, because moves along the history take an unknown time, and a press can
 * interrupt them.
 */
export function syncBrowserHistory(stack: PageStack) {
  const place = (): number => history.state?.place ?? 0;
  let at = place();
  let marks = at;
  let walk: { to: number } | undefined;
  let touched = !isWebKit;
  let forgets: ReturnType<typeof setTimeout> | undefined;
  let frames: FrameStep[] = [];

  const mark = () => {
    history.pushState({ place: ++at }, "");
    marks = at;
  };

  const go = (to: number) => {
    const way = { to };
    walk = way;
    const from = window.navigation?.currentEntry?.index;
    if (from === undefined) return history.go(to - at);
    const aim = navigation.entries()[Math.max(0, from + to - at)]; // the oldest entry, if the browser has dropped the right one
    const end = () => {
      if (walk === way) walk = undefined;
    };
    const { committed, finished } = navigation.traverseTo(aim?.key ?? ""); // skips the entries of iframes, which `go` would count
    committed?.catch(end);
    finished?.catch(end);
  };

  const follow = () => {
    const depth = stack.presses;
    // spare entries for a page that may refuse to close: each press of back uses one up, and a slow device replaces it late
    const spare = stack.isShut || stack.top?.mayLeave ? 8 : 0;
    const need = depth && Math.min(depth + spare, maxEntries);
    if (walk && (walk.to < at || !touched)) return;
    walk = undefined;
    const left = frames.find(({ page }) => page?.ended);
    frames = frames.filter(({ page }) => !page?.ended);
    if (at && window.navigation?.currentEntry?.index === 0) {
      history.replaceState({ place: 0 }, ""); // counts from 0 again: an iframe's entries have pushed out the first ones
      at = 0;
      marks = 0;
    }
    if (!depth && at) return go(0);
    if (left && left.below >= depth && left.below < at) return go(left.below);
    if (touched) while (at < need) mark();
    else if (at < Math.min(need, marks)) return go(Math.min(need, marks));
    if (location.pathname !== stack.link) history.replaceState(history.state, "", stack.link + location.search);
  };

  cover = (isBack) => {
    if (walk) return;
    const step = { page: stack.page, below: at - 1 };
    if (!isBack) frames.push(step);
    mark();
    return step;
  };

  uncover = (step) => {
    const from = frames.indexOf(step);
    if (walk || from < 0 || step.page !== stack.page) return;
    const gone = frames.splice(from);
    const to = step.below + 1;
    if (to < at) walk = { to }; // at the same position only the iframe moves, and no `popstate` would end the walk
    history.go(to - at - gone.length);
  };

  const touch = () => {
    touched = true;
    follow();
    clearTimeout(forgets);
    if (isWebKit) forgets = setTimeout(() => (touched = false), 5000);
  };

  addEventListener("popstate", ({ hasUAVisualTransition }) => {
    const pressed = walk ? place() < walk.to : place() <= at;
    if (hasUAVisualTransition) skipNextMotion();
    at = place();
    walk = undefined;
    if (pressed) {
      if (!isFirefox) touched = false;
      // cancels an open browser dialog first, as it covers the pages
      const above = document.querySelector("dialog");
      above?.dispatchEvent(new Event("cancel"));
      if (above) above.close();
      else stack.stepBack();
    }
    follow();
  });
  addEventListener("click", touch, true);
  // runs later, so that replacing one page by another does not change the history
  const seen = () => [stack.presses, stack.link, stack.top?.content];
  reaction(seen, follow, { scheduler: (run) => setTimeout(run), fireImmediately: true });
}
