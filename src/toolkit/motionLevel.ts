let shownByBrowser = false;

/** Some browsers draw a swipe back themselves: then pages change without moving. */
export function skipNextMotion() {
  shownByBrowser = true;
  document.documentElement.dataset.still = "";
  setTimeout(() => {
    shownByBrowser = false;
    delete document.documentElement.dataset.still;
  }, 100);
}

/** Nothing, only fades for whoever asked for less motion, or everything. */
export const motionLevel = (): "none" | "fades" | "all" => {
  if (shownByBrowser) return "none";
  return matchMedia("(prefers-reduced-motion: reduce)").matches ? "fades" : "all";
};
