import { useLayoutEffect, useRef } from "react";
import { Painter } from "./Painter";

/** A canvas that fills its parent, and its painter once it is mounted. */
export function useCanvas(isOwn = false) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const painter = useRef<Painter>(null);
  useLayoutEffect(() => {
    if (!canvas.current) return;
    const own = new Painter(canvas.current, isOwn);
    painter.current = own;
    const watch = new ResizeObserver(([entry]) => entry && own.fit(entry.contentRect.width, entry.contentRect.height));
    watch.observe(canvas.current);
    return () => watch.disconnect();
  }, [isOwn]);
  return { canvas, painter };
}
