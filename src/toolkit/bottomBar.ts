import { observable, runInAction } from "mobx";
import { stack } from "./stack";

/** Heights of the visible bottom bars, each with the id of the page that was on top when the bar appeared. */
const feet = observable.map<HTMLElement, { page: number; height: number }>([], { deep: false });

/** A `ref` for the bottom bar of a page or tab. Toasts and other floating things stand above it. */
export function bottomBarRef(foot: HTMLElement | null) {
  if (!foot) return undefined;
  foot.dataset.foot = "";
  const page = stack.top?.id ?? 0;
  let isShown = false;
  const note = () => runInAction(() => (isShown ? feet.set(foot, { page, height: foot.offsetHeight }) : feet.delete(foot)));
  const size = new ResizeObserver(note);
  // ignores the bar of a tab that is out of view
  const sight = new IntersectionObserver(
    (news) => {
      isShown = news.at(-1)?.isIntersecting ?? false;
      note();
    },
    { root: foot.closest("[data-kind]") },
  );
  size.observe(foot);
  sight.observe(foot);
  return () => {
    size.disconnect();
    sight.disconnect();
    runInAction(() => feet.delete(foot));
  };
}

/** Height of the shown page's bottom bar, or 0. */
export const bottomBarHeight = () =>
  Math.max(0, ...[...feet.values()].filter(({ page }) => page === stack.top?.id).map(({ height }) => height));
