import { useEffect, useEffectEvent, useRef } from "react";

/**
 * Returns a function to call with each scroll event, which calls `act` once scrolling has ended. Safari has `scrollend` only
 * since 2025.
 */
export function useScrollEnd(act: () => unknown) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const rest = useEffectEvent(act);
  useEffect(() => () => clearTimeout(timer.current), []);
  return () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => rest(), 150);
  };
}
