import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import css from "./PullToRefresh.module.css";
import { ScrollSentinel } from "./ScrollSentinel";
import { Spring } from "./spring";
import { watchPull } from "./watchPull";

interface Props {
  /** Whether a refresh is running. Keeps room for the spinner above the list, also without a pull. */
  refreshing: boolean;
  onRefresh(): void;
  /** Loads the next page. Undefined while a page loads and after the last one. */
  onMore?: (() => void) | undefined;
  /** Draws a sign in place of the spinner, on a curved background that the pull stretches. `isEnough`: release to refresh. */
  sign?(isEnough: boolean): ReactNode;
  /** Whether the list has no rows. The notice that says so then fills the list and is centred. */
  isEmpty?: boolean;
  /** An element with `data-stretches`, such as a cover picture, grows with the pull from its lower edge. */
  children: ReactNode;
}

/** Height of the spinner's place, and how far a pull must go to refresh, in points. */
const depth = 56;
/** How far the list follows a pull of this distance: less and less, and never 200 points. */
const rubber = (distance: number) => 200 - 200 / (1 + distance / 360);

export function PullToRefresh({ refreshing, onRefresh, onMore, sign, isEmpty, children }: Props) {
  const list = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const bowl = useRef<SVGSVGElement>(null);
  const springs = useRef<Spring[]>([]);
  const [isEnough, setEnough] = useState(false);

  const move = (aim: number, speed?: number) => {
    for (const spring of springs.current) spring.to(aim, speed);
  };
  const onRelease = useEffectEvent((speed: number) => {
    const enough = (springs.current[0]?.value ?? 0) >= depth;
    move(refreshing ? depth : 0, speed / 4);
    setEnough(false);
    if (enough && !refreshing) onRefresh();
  });

  useEffect(() => {
    const handle = list.current;
    if (!handle || !content.current) return;
    const life = new AbortController();
    const first = new Spring(content.current, (y) => ({ transform: y ? `translateY(${y}px)` : "none" }));
    springs.current = [first];
    if (bowl.current) springs.current.push(new Spring(bowl.current, (y) => ({ transform: `scaleY(${Math.max(0, y) / 100})` })));
    const cover = content.current.querySelector<HTMLElement>("[data-stretches]");
    if (cover) {
      const high = cover.offsetHeight || 1;
      springs.current.push(new Spring(cover, (y) => ({ transform: `scale(${1 + Math.max(0, y) / high})` })));
    }
    const spring = {
      get value() {
        return first.value;
      },
      hold(y: number) {
        for (const each of springs.current) each.hold(y);
        setEnough(y >= depth);
      },
    };
    const mayStart = () => handle.scrollTop <= 0;
    watchPull({ handle, along: "clientY", spring, mayStart, give: rubber, onRelease }, life.signal);
    return () => life.abort();
  }, []);

  useEffect(() => move(refreshing ? depth : 0), [refreshing]);

  const steer = () => {
    if (list.current) list.current.style.touchAction = list.current.scrollTop <= 0 ? "pan-x pan-down pinch-zoom" : "";
  };
  useEffect(steer, []);

  return (
    <div ref={list} className={css.list} data-fills onScroll={steer}>
      {sign && (
        <svg ref={bowl} className={css.bowl} viewBox="0 0 100 104" preserveAspectRatio="none" aria-hidden="true">
          <path d="M0 0C0 0 50 225 100 0Z" />
        </svg>
      )}
      <div ref={content} className={css.content} data-empty={isEmpty}>
        {sign ? (
          <div className={css.words}>{sign(isEnough)}</div>
        ) : (
          <div className={css.sign} data-turns={refreshing} role="progressbar" aria-label="正在刷新" aria-hidden={!refreshing} />
        )}
        {children}
        {onMore && <ScrollSentinel onNear={onMore} />}
      </div>
    </div>
  );
}
