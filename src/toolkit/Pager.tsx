import { type ReactNode, startTransition, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { motion } from "./motion";
import css from "./Pager.module.css";
import { PagerTabs, progressOf } from "./PagerTabs";

/** The neighbours of a page wait until it stands. */
const rest = 400;

interface Page {
  name: string;
  /** Pages without titles have no tabs. */
  title?: string;
  draw(): ReactNode;
}

interface Props {
  /** Keep it outside the component, or the tab line is measured with each draw. */
  pages: readonly Page[];
  /** The page to show, by name. */
  at: string;
  /** A finger or a tap has brought this page to rest. */
  onSettle(name: string): void;
  /** This page has the larger part of the place, still under a finger or on its way. Whoever hears it draws what is near by himself. */
  onTurn?(name: string): void;
  /** A tap on the tab of the page that is shown. */
  onAgain?(name: string): void;
}

/** The scroll position is the only truth: finger, tap and code all move it, and the line follows it. */
export function Pager({ pages, at, onSettle, onTurn, onAgain }: Props) {
  const scroller = useRef<HTMLDivElement>(null);
  const settled = useRef<string>(undefined);
  const [seen, setSeen] = useState(new Set<string | undefined>([at]));

  const progress = () => progressOf(scroller.current);

  /** Where a scroll may end. Chromium flies past `scroll-snap-stop` when a finger lets go late and fast. */
  const allow = (reach: number) => {
    const now = progress(); // read first: each reading after a change would lay the page out anew
    for (const [index, page] of [...(scroller.current?.children ?? [])].entries()) {
      (page as HTMLElement).style.scrollSnapAlign = Math.abs(index - now) < reach ? "start" : "none";
    }
  };

  const see = (...indexes: number[]) => setSeen((seen) => new Set([...seen, ...indexes.map((at) => pages[at]?.name)]));

  const show = (index: number, behavior: ScrollBehavior = motion() === "all" ? "smooth" : "instant") => {
    see(index);
    allow(Number.POSITIVE_INFINITY);
    scroller.current?.scrollTo({ left: index * scroller.current.clientWidth, behavior });
  };

  const onChange = useEffectEvent((name: string) => {
    const index = pages.findIndex((page) => page.name === name);
    if (settled.current !== name) show(index, settled.current ? undefined : "instant");
    settled.current = name;
    see(index);
    return setTimeout(() => startTransition(() => see(index - 1, index + 1)), rest);
  });
  useLayoutEffect(() => {
    const timer = onChange(at);
    return () => clearTimeout(timer);
  }, [at]);

  const onScroll = () => {
    const name = pages[Math.round(progress())]?.name;
    if (name) onTurn?.(name);
    const moves = Math.abs(progress() - Math.round(progress())) > 0.003;
    if (moves || !name || name === settled.current) return;
    settled.current = name;
    onSettle(name);
  };

  const onTap = (index: number) => {
    if (pages[index]?.name === at) onAgain?.(at);
    show(index, Math.abs(index - progress()) > 1.5 ? "instant" : undefined);
  };

  return (
    <div className={css.pager} data-fills>
      {pages[0]?.title && <PagerTabs pages={pages} at={at} scroller={scroller} onTap={onTap} />}
      <div ref={scroller} className={css.pages} onScroll={onScroll} onTouchStart={() => allow(1.5)}>
        {pages.map(({ name, draw }) => (
          <section key={name} className={css.page}>
            {(onTurn || seen.has(name)) && draw()}
          </section>
        ))}
      </div>
    </div>
  );
}
