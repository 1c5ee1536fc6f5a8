import { observable, runInAction } from "mobx";
import { stack } from "./stack";

/** What is shown at the foot of a page, or of what else stood above all when it appeared. */
const feet = observable.map<HTMLElement, { page: number; height: number }>([], { deep: false });

/** As a `ref`, for what a page, or one of its tabs, keeps at its foot: what floats over the pages stands above it. */
export function bottomBarRef(foot: HTMLElement | null) {
  if (!foot) return undefined;
  foot.dataset.foot = "";
  const page = stack.top?.id ?? 0;
  let isShown = false;
  const note = () => runInAction(() => (isShown ? feet.set(foot, { page, height: foot.offsetHeight }) : feet.delete(foot)));
  const size = new ResizeObserver(note);
  // the foot of a tab beside the shown one counts for nothing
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

/** How high the foot of the shown page is; 0 without one. */
export const bottomBarHeight = () =>
  Math.max(0, ...[...feet.values()].filter(({ page }) => page === stack.top?.id).map(({ height }) => height));
