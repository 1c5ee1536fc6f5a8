import { observer } from "mobx-react-lite";
import { type PointerEvent, useLayoutEffect, useRef } from "react";
import css from "./board.module.css";
import { Drawing } from "./Drawing";
import type { Sketch } from "./Sketch";
import { useCanvas } from "./useCanvas";

interface Props {
  sketch: Sketch;
  /** Called by the next touch, which then draws only once it moves. Closes the open choices of a tool. */
  onClose: (() => void) | undefined;
}

interface Spot {
  clientX: number;
  clientY: number;
}
interface Finger {
  id: number;
  start: Spot;
  place(spot: Spot): [x: number, y: number];
  /** Whether the touch draws. With `onClose`, a tap draws nothing, and a move starts to draw. */
  draws: boolean;
}

/** How far a finger moves in a tap, in pixels. */
const slop = 6;

/** The board where the user draws. His current stroke has a canvas of its own, to appear at once. */
export const Pad = observer(function Pad({ sketch, onClose }: Props) {
  const { trace, stroke } = sketch;
  const { canvas, painter } = useCanvas();
  const finger = useRef<Finger>(null);
  useLayoutEffect(() => {
    if (!stroke) painter.current?.clear(); // the stroke is part of the drawing now
  }, [stroke]);

  const show = (first: number) => {
    const { stroke, trace } = sketch;
    // an eraser has nothing to erase on this canvas, so it paints in the colour of the paper
    const seen = stroke?.op === "erase" ? { ...stroke, op: "draw" as const, color: 0xffffffff } : stroke;
    if (seen && first < seen.points.length) painter.current?.stroke(seen, trace.size, first);
  };
  const begin = (own: Finger) => {
    own.draws = true;
    sketch.begin(...own.place(own.start));
    show(0);
  };
  const down = ({ currentTarget: pad, pointerId: id, button, clientX, clientY }: PointerEvent<HTMLElement>) => {
    if (finger.current || button) return;
    const { width, height } = sketch.fit(pad.offsetWidth, pad.offsetHeight);
    const box = pad.getBoundingClientRect();
    const place = (at: Spot): [number, number] => [
      ((at.clientX - box.x) * width) / box.width,
      ((at.clientY - box.y) * height) / box.height,
    ];
    finger.current = { id, start: { clientX, clientY }, place, draws: false };
    pad.setPointerCapture(id);
    if (onClose) onClose();
    else begin(finger.current);
  };
  const move = ({ pointerId, clientX, clientY, nativeEvent }: PointerEvent) => {
    const own = finger.current;
    if (own?.id !== pointerId) return;
    if (!own.draws) {
      if (Math.hypot(clientX - own.start.clientX, clientY - own.start.clientY) < slop) return;
      begin(own);
    }
    const first = sketch.stroke?.points.length ?? 0;
    const events = nativeEvent.getCoalescedEvents?.() ?? [];
    for (const event of events.length ? events : [nativeEvent]) sketch.move(...own.place(event));
    show(first);
  };
  const lift = ({ pointerId, type }: PointerEvent) => {
    if (finger.current?.id !== pointerId) return;
    finger.current = null;
    sketch.end(type === "pointercancel");
  };
  return (
    <div
      className={css.pad}
      data-first={!!onClose}
      onPointerDown={down}
      onPointerMove={move}
      onPointerUp={lift}
      onPointerCancel={lift}
    >
      <Drawing trace={trace} isOwn />
      <canvas ref={canvas} className={css.canvas} />
    </div>
  );
});
