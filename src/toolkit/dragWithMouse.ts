import { motionLevel } from "./motionLevel";

const sides = {
  x: {
    place: "scrollLeft",
    size: "scrollWidth",
    view: "clientWidth",
    overflow: "overflowX",
    over: "overscrollBehaviorX",
    client: "clientX",
    to: "left",
  },
  y: {
    place: "scrollTop",
    size: "scrollHeight",
    view: "clientHeight",
    overflow: "overflowY",
    over: "overscrollBehaviorY",
    client: "clientY",
    to: "top",
  },
} as const;
type Side = (typeof sides)[keyof typeof sides];

/** The element that a finger would scroll in this direction. Null where the page handles touches itself, as on a drawing. */
function scrollerAt(target: Element, { place, size, view, overflow, over }: Side, way: number): HTMLElement | undefined | null {
  for (let at: Element | null = target; at; at = at.parentElement) {
    const style = getComputedStyle(at);
    if (style.touchAction === "none") return null;
    if (!/auto|scroll/.test(style[overflow]) || at[size] <= at[view] + 1) continue;
    const rest = way > 0 ? at[place] : at[size] - at[view] - at[place];
    if (rest > 1 || style[over] !== "auto") return at as HTMLElement; // or else it passes the drag on, as for a finger
  }
  return undefined;
}

/** Ends a drag like a fling: at a whole page or row, with a sheet open or closed. `speed`: points per ms. */
function settle(scroller: HTMLElement, { place, size, view, to }: Side, speed: number) {
  const free = () => scroller.style.removeProperty("scroll-snap-type");
  const unit = Math.min(scroller.firstElementChild?.[view] ?? 0, scroller[size] - scroller[view]);
  const nearest = Math.round(scroller[place] / unit + (Math.abs(speed) > 0.3 ? Math.sign(speed) / 2 : 0));
  const ends = [...scroller.children].map((page) => (page as HTMLElement).style.scrollSnapAlign);
  const aim = (ends[nearest] === "none" ? ends.indexOf("start") : nearest) * unit; // a pager may forbid this page
  if (Math.abs(aim - scroller[place]) < 1) return void free();
  if ("onscrollend" in scroller) scroller.addEventListener("scrollend", free, { once: true });
  else setTimeout(free, 1000); // Safari has `scrollend` only since 2025
  scroller.scrollTo({ [to]: aim, behavior: motionLevel() === "all" ? "smooth" : "instant" });
}

/** Lets a mouse do what a finger does: drag pages, sheets and lists, and pull to refresh. */
export function dragWithMouse(frame: HTMLElement, signal: AbortSignal) {
  let dragged = false;

  const begin = (start: PointerEvent) => {
    dragged = false;
    const target = start.target as HTMLElement;
    if (start.pointerType !== "mouse" || start.button || target.closest("input, textarea, [data-selectable]")) return;
    const end = new AbortController();
    let side: Side = sides.x;
    let scroller: HTMLElement | undefined | null;
    let snaps = false;
    let last = start;
    let speed = 0;

    const touch = (type: string, { clientX, clientY }: PointerEvent) => {
      const touches = type === "touchend" ? [] : [{ identifier: 0, target, clientX, clientY }];
      target.dispatchEvent(Object.assign(new Event(type, { bubbles: true, cancelable: true }), { touches })); // Firefox has no `TouchEvent`
    };
    const take = (x: number, y: number) => {
      dragged = true;
      side = Math.abs(x) > Math.abs(y) ? sides.x : sides.y;
      scroller = scrollerAt(target, side, side === sides.x ? x : y);
      // releases the pressed control, because a drag is not a tap
      if (scroller !== null) target.dispatchEvent(new PointerEvent("pointercancel", { bubbles: true }));
      snaps = !!scroller && getComputedStyle(scroller).scrollSnapType !== "none";
      if (scroller && snaps) scroller.style.scrollSnapType = "none";
    };
    const move = (event: PointerEvent) => {
      const [x, y] = [event.clientX - start.clientX, event.clientY - start.clientY];
      if (!dragged && Math.hypot(x, y) < 6) return;
      if (!dragged) take(x, y);
      touch("touchmove", event);
      const step = last[side.client] - event[side.client];
      if (scroller) scroller[side.place] += step;
      speed = step / Math.max(1, event.timeStamp - last.timeStamp);
      last = event;
    };
    const release = (event: PointerEvent) => {
      end.abort();
      touch("touchend", event);
      if (scroller && snaps) settle(scroller, side, event.timeStamp - last.timeStamp < 80 ? speed : 0);
    };
    touch("touchstart", start);
    addEventListener("pointermove", move, { signal: end.signal });
    addEventListener("pointerup", release, { signal: end.signal });
  };

  frame.addEventListener("pointerdown", begin, { signal });
  frame.addEventListener("dragstart", (event) => event.preventDefault(), { signal });
  const click = (event: Event) => {
    if (!dragged) return;
    event.preventDefault();
    event.stopPropagation();
  };
  frame.addEventListener("click", click, { signal, capture: true });
}
