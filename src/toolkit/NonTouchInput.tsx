import { type RefObject, useEffect } from "react";
import { dragWithMouse } from "./dragWithMouse";
import { followFocus } from "./followFocus";
import { StatusBar } from "./StatusBar";

/** Support for mouse, keys and screen readers, and a desktop's status bar. Loaded after the first draw. */
export function NonTouchInput({ frame }: { frame: RefObject<HTMLElement | null> }) {
  useEffect(() => {
    const life = new AbortController();
    if (frame.current) for (const begin of [dragWithMouse, followFocus]) begin(frame.current, life.signal);
    return () => life.abort();
  }, [frame]);
  return <StatusBar />;
}
