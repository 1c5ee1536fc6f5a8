import { useLayoutEffect } from "react";
import type { Trace } from "../../../../../../wire/trace/Trace";
import css from "./board.module.css";
import { useCanvas } from "./useCanvas";

/** A finished drawing, or the user's own while he draws. */
export function Drawing({ trace, isOwn }: { trace: Trace | undefined; isOwn?: boolean }) {
  const { canvas, painter } = useCanvas(isOwn);
  useLayoutEffect(() => painter.current?.paint(trace), [trace]);
  return <canvas ref={canvas} className={css.canvas} />;
}
