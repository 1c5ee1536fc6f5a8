import { useEffect, useEffectEvent, useRef } from "react";

/** Call what it gives with each scroll: `act` follows once all stands still. Safari learnt to tell that itself only in 2025. */
export function useScrollRest(act: () => unknown) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const rest = useEffectEvent(act);
  useEffect(() => () => clearTimeout(timer.current), []);
  return () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => rest(), 150);
  };
}
