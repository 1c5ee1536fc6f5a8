import { type ReactNode, type UIEvent, useEffect, useEffectEvent, useRef } from "react";
import css from "./FoldingHead.module.css";

interface Props {
  head: ReactNode;
  /** The page in view, counted from 0. */
  at: number;
  /** A `Pager` with tabs. */
  children: ReactNode;
}

const high = 100;
const reachOf = ({ scrollHeight, clientHeight }: Element) => Math.max(0, scrollHeight - clientHeight);

/**
 * A header that scrolls away with the list below, and returns with the first scroll up. It lies over the
 * lists, whose size never changes, or else the end of a list would move away from the finger.
 */
export function FoldingHead({ head, at, children }: Props) {
  const place = useRef<HTMLDivElement>(null);
  const folded = useRef(0);
  const tops = useRef(new Map<Element, number>());

  const fold = (to: number, glides = false) => {
    const before = folded.current;
    folded.current = Math.min(high, Math.max(0, to));
    if (folded.current === before) return;
    const translate = `0 ${-folded.current}px`;
    for (const part of place.current?.querySelectorAll<HTMLElement>(`.${css.head}, .${css.lists} > * > [role="tablist"]`) ?? []) {
      part.style.translate = translate;
      if (glides) part.animate({ translate: [`0 ${-before}px`, translate] }, 180);
    }
  };

  const pageAt = (index: number) => place.current?.querySelectorAll(`.${css.lists} > * > * > section`)[index];

  const onScroll = ({ target }: UIEvent) => {
    const list = target as Element;
    const top = Math.min(Math.max(0, list.scrollTop), reachOf(list)); // ignores the overscroll at both ends
    const before = tops.current.get(list) ?? 0;
    tops.current.set(list, top);
    if (pageAt(at)?.contains(list)) fold(folded.current + top - before);
  };

  /** After a change of tab: a list that is scrolled to its top needs the whole header. */
  const meet = useEffectEvent((index: number) => {
    const page = pageAt(index);
    const [, top = 0] = [...tops.current].find(([list]) => page?.contains(list)) ?? [];
    fold(Math.min(folded.current, top), true);
  });
  useEffect(() => meet(at), [at]);

  return (
    <div ref={place} className={css.place} onScrollCapture={onScroll}>
      <div className={css.head}>{head}</div>
      <div className={css.lists}>{children}</div>
    </div>
  );
}
