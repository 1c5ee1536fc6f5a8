import { observable, runInAction } from "mobx";
import { stack } from "./stack";

/** By the number of the page, or of what else stood above all when the foot appeared. */
const heights = observable.map<number, number>();

/** As a `ref`, for what a page keeps at its foot: what floats over the pages stands above it. */
export function standsAtFoot(foot: HTMLElement | null) {
  if (!foot) return undefined;
  foot.dataset.foot = "";
  const page = stack.top?.id ?? 0;
  const size = new ResizeObserver(() => runInAction(() => heights.set(page, foot.offsetHeight)));
  size.observe(foot);
  return () => {
    size.disconnect();
    runInAction(() => heights.delete(page));
  };
}

/** How high the foot of the shown page is; 0 without one. */
export const footNow = () => heights.get(stack.top?.id ?? 0) ?? 0;
