import { type RefObject, useEffect } from "react";
import { followFocus } from "./followFocus";
import { dragWithMouse } from "./mouse";
import { StatusBar } from "./StatusBar";

/** What a finger on a phone does without: a mouse, keys, readers of the screen, and a desktop's clock. Its code comes late. */
export function BeyondTouch({ frame }: { frame: RefObject<HTMLElement | null> }) {
  useEffect(() => {
    const life = new AbortController();
    if (frame.current) for (const begin of [dragWithMouse, followFocus]) begin(frame.current, life.signal);
    return () => life.abort();
  }, [frame]);
  return <StatusBar />;
}
