import { observer } from "mobx-react-lite";
import { type PointerEvent, useLayoutEffect, useRef } from "react";
import css from "./board.module.css";
import { Drawing } from "./Drawing";
import type { Sketch } from "./Sketch";
import { useCanvas } from "./useCanvas";

/** Where the user draws. His running stroke has a canvas of its own, on which each point appears at once. */
export const Pad = observer(function Pad({ sketch }: { sketch: Sketch }) {
  const { trace, stroke } = sketch;
  const { canvas, painter } = useCanvas();
  const finger = useRef<{ id: number; place(event: { clientX: number; clientY: number }): [x: number, y: number] }>(null);
  useLayoutEffect(() => {
    if (!stroke) painter.current?.clear(); // it lies on the drawing now
  }, [stroke]);

  const show = (first: number) => {
    const { stroke, trace } = sketch;
    // on its own canvas an eraser has nothing to take away: it paints the paper
    const seen = stroke?.op === "erase" ? { ...stroke, op: "draw" as const, color: 0xffffffff } : stroke;
    if (seen && first < seen.points.length) painter.current?.stroke(seen, trace.size, first);
  };
  const down = ({ currentTarget: pad, pointerId: id, button, clientX, clientY }: PointerEvent<HTMLElement>) => {
    if (finger.current || button) return;
    const { width, height } = sketch.fit(pad.offsetWidth, pad.offsetHeight);
    const box = pad.getBoundingClientRect();
    const place = (at: { clientX: number; clientY: number }): [number, number] => [
      ((at.clientX - box.x) * width) / box.width,
      ((at.clientY - box.y) * height) / box.height,
    ];
    finger.current = { id, place };
    pad.setPointerCapture(id);
    sketch.begin(...place({ clientX, clientY }));
    show(0);
  };
  const move = ({ pointerId, nativeEvent }: PointerEvent) => {
    const { id, place } = finger.current ?? {};
    if (!place || id !== pointerId) return;
    const first = sketch.stroke?.points.length ?? 0;
    const events = nativeEvent.getCoalescedEvents?.() ?? [];
    for (const event of events.length ? events : [nativeEvent]) sketch.move(...place(event));
    show(first);
  };
  const lift = ({ pointerId, type }: PointerEvent) => {
    if (finger.current?.id !== pointerId) return;
    finger.current = null;
    sketch.end(type === "pointercancel");
  };
  return (
    <div className={css.pad} onPointerDown={down} onPointerMove={move} onPointerUp={lift} onPointerCancel={lift}>
      <Drawing trace={trace} isOwn />
      <canvas ref={canvas} className={css.canvas} />
    </div>
  );
});
