import { type RefObject, useEffect, useEffectEvent, useRef } from "react";

/**
 * Keeps the rows of a chat in place when its height changes. A keyboard or panel
 * below moves them only if it would hide the newest. Call the returned function
 * with each scroll. `reads`: the reader has scrolled up from the newest row.
 */
export function useSteadyView(list: RefObject<HTMLElement | null>, reads: boolean) {
  const view = useRef({ top: 0, height: 0, end: 0 });
  const look = () => {
    const { height = 0, bottom: end = 0 } = list.current?.getBoundingClientRect() ?? {};
    return { top: list.current?.scrollTop ?? 0, height, end };
  };
  const onResize = useEffectEvent(() => {
    const [before, { top: now, height, end }] = [view.current, look()];
    if (!list.current || !height) return; // a covered page has no sizes
    const top = reads && before.height ? before.top + end - before.end : 0;
    if (Math.abs(now - top) > 1) list.current.scrollTop = top; // only some browsers keep the rows in place by themselves
    view.current = { top: list.current.scrollTop, height, end };
  });
  useEffect(() => {
    if (!list.current) return;
    const watch = new ResizeObserver(() => onResize());
    watch.observe(list.current);
    return () => watch.disconnect();
  }, [list]);
  return () => {
    const now = look();
    // keeps the old values after a resize, as `onResize` needs them
    if (now.height === view.current.height) view.current = now;
  };
}
