import { useLayoutEffect } from "react";
import type { Trace } from "../../../../../../wire/trace/Trace";
import css from "./board.module.css";
import { useCanvas } from "./useCanvas";

/** What somebody has drawn. */
export function Drawing({ trace }: { trace: Trace | undefined }) {
  const { canvas, painter } = useCanvas();
  useLayoutEffect(() => painter.current?.paint(trace), [trace]);
  return <canvas ref={canvas} className={css.canvas} />;
}
