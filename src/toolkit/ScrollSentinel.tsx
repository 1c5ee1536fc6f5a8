import { useEffect, useEffectEvent, useRef } from "react";
import { scrollerOf } from "./scrollerOf";

interface Props {
  onNear(): void;
  /** How many points before the end comes into view `onNear` is called. */
  margin?: number;
  /** Height of the undrawn rows that this element replaces. */
  height?: number;
}

/** Calls `onNear` once when the end of a list comes near. Give it a new `key` with each page. */
export function ScrollSentinel({ onNear, margin = 300, height = 0 }: Props) {
  const end = useRef<HTMLDivElement>(null);
  const call = useEffectEvent(onNear);
  useEffect(() => {
    if (!end.current) return;
    const root = scrollerOf(end.current); // `rootMargin` works only with a named root
    // only the last change counts, as a busy page gets several at once
    const handleChanges = (changes: IntersectionObserverEntry[]) => changes.at(-1)?.isIntersecting && call();
    const watch = new IntersectionObserver(handleChanges, { root, rootMargin: `${margin}px 0px` });
    watch.observe(end.current);
    return () => watch.disconnect();
  }, [margin]);
  return <div ref={end} style={{ height }} />;
}
