import { type RefObject, useEffect, useLayoutEffect, useRef } from "react";
import { motionLevel } from "./motionLevel";
import css from "./Pager.module.css";
import { Tabs } from "./Tabs";

interface Props {
  /** Keep this array outside the component, or the line under the tabs is measured with each draw. */
  pages: readonly { name: string; title?: string }[];
  at: string;
  /** The element that holds the pages side by side. The line follows its scroll position. */
  scroller: RefObject<HTMLElement | null>;
  onTap(name: string): void;
}

/** The scroll position, counted in pages with fractions. */
export const progressOf = (scroller: HTMLElement | null) => (scroller ? scroller.scrollLeft / scroller.clientWidth : 0);

/** Scrolls the chosen tab to the middle, if there are more tabs than fit the screen. */
function showTab(tabs: HTMLElement | null, index: number) {
  const tab = tabs?.children[index] as HTMLElement | undefined;
  if (!tabs || !tab || tabs.scrollWidth <= tabs.clientWidth) return;
  const left = tab.offsetLeft + (tab.offsetWidth - tabs.clientWidth) / 2;
  tabs.scrollTo({ left, behavior: motionLevel() === "all" ? "smooth" : "instant" });
}

/** Moves the line with the pages: by a scroll timeline if the browser has one, else by scroll events. */
function tieLine(line: HTMLElement, scroller: HTMLElement) {
  const tabs = [...(line.parentElement?.querySelectorAll("button") ?? [])];
  const centres = tabs.map((tab) => `${tab.offsetLeft + tab.offsetWidth / 2}px`);
  if ("ScrollTimeline" in window) {
    const timeline = new ScrollTimeline({ source: scroller, axis: "x" });
    const animation = line.animate({ translate: centres }, { duration: "auto", fill: "both", timeline });
    return () => animation.cancel();
  }
  const animation = line.animate({ translate: centres }, { duration: tabs.length - 1, fill: "both" });
  animation.pause();
  const follow = () => (animation.currentTime = progressOf(scroller));
  follow();
  scroller.addEventListener("scroll", follow);
  return () => {
    scroller.removeEventListener("scroll", follow);
    animation.cancel();
  };
}

export function PagerTabs({ pages, at, scroller, onTap }: Props) {
  const tabs = useRef<HTMLDivElement>(null);
  const line = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    showTab(
      tabs.current,
      pages.findIndex(({ name }) => name === at),
    );
  }, [at]);
  useEffect(() => {
    let untie: (() => void) | undefined;
    // measures again, as the tabs move when a phone is turned or unfolded
    const watch = new ResizeObserver(() => {
      untie?.();
      untie = line.current && scroller.current ? tieLine(line.current, scroller.current) : undefined;
    });
    if (tabs.current) watch.observe(tabs.current);
    return () => {
      watch.disconnect();
      untie?.();
    };
  }, [pages]);
  return (
    <Tabs ref={tabs} tabs={pages} at={at} className={css.tabs} tabClass={css.tab} onTap={onTap}>
      <div ref={line} className={css.line} />
    </Tabs>
  );
}
