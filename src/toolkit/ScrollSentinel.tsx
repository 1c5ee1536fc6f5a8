import { useEffect, useEffectEvent, useRef } from "react";
import { scrollerOf } from "./scrollerOf";

interface Props {
  onNear(): void;
  /** How many points before it can be seen. */
  margin?: number;
  /** Of the rows that it stands for. */
  height?: number;
}

/** An end of a list: calls once when its reader comes near. A new `key` with each page asks again. */
export function ScrollSentinel({ onNear, margin = 300, height = 0 }: Props) {
  const end = useRef<HTMLDivElement>(null);
  const call = useEffectEvent(onNear);
  useEffect(() => {
    if (!end.current) return;
    const root = scrollerOf(end.current); // the margin counts only for a named root
    const handleChanges = (changes: IntersectionObserverEntry[]) => changes.at(-1)?.isIntersecting && call(); // a busy page hears of several at once
    const watch = new IntersectionObserver(handleChanges, { root, rootMargin: `${margin}px 0px` });
    watch.observe(end.current);
    return () => watch.disconnect();
  }, [margin]);
  return <div ref={end} style={{ height }} />;
}
