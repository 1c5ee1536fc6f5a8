import { type ReactNode, startTransition, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { motionLevel } from "./motionLevel";
import css from "./Pager.module.css";
import { PagerTabs, progressOf } from "./PagerTabs";
import { PagerTouch } from "./PagerTouch";

/** How long the neighbours of a new page wait until they are drawn ahead, in milliseconds. */
const rest = 400;
/** Maximum distance from a page at which the scroll position counts as at rest, as a fraction of the page's width. */
const hair = 0.003;

interface Page {
  name: string;
  /** Pages without titles have no tabs. */
  title?: string;
  draw(): ReactNode;
}

interface Props {
  /** Keep this array outside the component, or the line under the tabs is measured with each draw. */
  pages: readonly Page[];
  /** The page to show, by name. */
  at: string;
  /** Called when a finger or a tap has brought this page to rest. */
  onSettle(name: string): void;
  /**
   * Called on each scroll with the page that fills most of the view. With it all pages are drawn at once, so the caller decides
   * when to load their data.
   */
  onTurn?(name: string): void;
  /** Called on a tap on the tab of the page that is shown. */
  onAgain?(name: string): void;
  /** Draws the pages beside the shown one ahead. Only for pages that request nothing. */
  drawsAhead?: boolean;
}

/** Pages side by side with tabs. Finger, tap and code all move the scroll position, and the rest follows it. */
export function Pager({ pages, at, onSettle, onTurn, onAgain, drawsAhead }: Props) {
  const scroller = useRef<HTMLDivElement>(null);
  const settled = useRef<string>(undefined);
  const touch = useRef<PagerTouch>(undefined);
  /** The page where a move starts or should end. Only its neighbours are drawn, even if a hard fling overshoots. */
  const home = useRef(0);
  const [seen, setSeen] = useState(new Set<string | undefined>([at]));
  /** The page that fills most of the view. The others are inert, as a focus in them would turn the page. */
  const [front, setFront] = useState(at);

  const progress = () => progressOf(scroller.current);
  /** Whether scrolling to this page would pass others, which would then be drawn and load. */
  const isFar = (index: number) => Math.abs(index - progress()) > 1.5;

  const endOn = (ends: number[]) => {
    for (const [index, page] of [...(scroller.current?.children ?? [])].entries()) {
      (page as HTMLElement).style.scrollSnapAlign = ends.includes(index) ? "start" : "none";
    }
  };

  /** Limits a swipe to the next page: after a late and fast release Chromium ignores `scroll-snap-stop`. */
  const begin = () => {
    const now = progress(); // read first: after a change each reading would cause another layout
    home.current = Math.round(now);
    touch.current = new PagerTouch(home.current);
    endOn(touch.current.ends(now));
  };
  const end = () => {
    touch.current = undefined;
  };

  const see = (...indexes: number[]) => {
    const names = indexes.map((index) => pages[index]?.name);
    if (!names.every((name) => seen.has(name))) setSeen((seen) => new Set([...seen, ...names]));
  };

  const show = (index: number, behavior: ScrollBehavior = motionLevel() === "all" ? "smooth" : "instant") => {
    see(index);
    endOn([...pages.keys()]);
    scroller.current?.scrollTo({ left: index * scroller.current.clientWidth, behavior });
  };

  const onChange = useEffectEvent((name: string) => {
    const index = pages.findIndex((page) => page.name === name);
    const slides = settled.current && (drawsAhead || !isFar(index));
    if (settled.current !== name) show(index, slides ? undefined : "instant");
    settled.current = name;
    home.current = index;
    setFront(name);
    see(index);
    return drawsAhead ? setTimeout(() => startTransition(() => see(index - 1, index + 1)), rest) : undefined;
  });
  useLayoutEffect(() => {
    const timer = onChange(at);
    return () => clearTimeout(timer);
  }, [at]);

  /** Lets a wheel or trackpad turn to any page again. */
  const free = () => endOn([...pages.keys()]);

  const onScroll = () => {
    const now = progress();
    if (touch.current) endOn(touch.current.ends(now));
    see(...[Math.floor(now + hair), Math.ceil(now - hair)].filter((index) => Math.abs(index - home.current) < 2));
    const name = pages[Math.round(now)]?.name;
    if (name) {
      setFront(name);
      onTurn?.(name);
    }
    const moves = Math.abs(now - Math.round(now)) > hair;
    if (moves || !name || name === settled.current) return;
    settled.current = name;
    onSettle(name);
  };

  const onTap = (name: string) => {
    const index = pages.findIndex((page) => page.name === name);
    if (name === at) onAgain?.(at);
    show(index, isFar(index) ? "instant" : undefined);
  };

  return (
    <div className={css.pager} data-fills>
      {pages[0]?.title && <PagerTabs pages={pages} at={at} scroller={scroller} onTap={onTap} />}
      <div
        ref={scroller}
        className={css.pages}
        onScroll={onScroll}
        onWheel={free}
        onTouchStart={begin}
        onTouchEnd={end}
        onTouchCancel={end}
      >
        {pages.map(({ name, draw }) => (
          <section key={name} className={css.page} inert={name !== front}>
            {(onTurn || seen.has(name)) && draw()}
          </section>
        ))}
      </div>
    </div>
  );
}
