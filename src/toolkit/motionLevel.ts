let shownByBrowser = false;

/** Changes pages without animation for a moment, as some browsers animate a swipe back themselves. */
export function skipNextMotion() {
  shownByBrowser = true;
  document.documentElement.dataset.still = "";
  setTimeout(() => {
    shownByBrowser = false;
    delete document.documentElement.dataset.still;
  }, 100);
}

/** How much may move now: only fades if the user prefers reduced motion. */
export const motionLevel = (): "none" | "fades" | "all" => {
  if (shownByBrowser) return "none";
  return matchMedia("(prefers-reduced-motion: reduce)").matches ? "fades" : "all";
};
