import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { Near } from "./Near";
import { watchPull } from "./pull";
import css from "./Refreshable.module.css";
import { Spring } from "./spring";

interface Props {
  /** Whoever sets it, finger or code: the list makes room for the sign. */
  refreshing: boolean;
  onRefresh(): void;
  /** Undefined while a page loads and after the last one. */
  onMore?: (() => void) | undefined;
  children: ReactNode;
}

const room = 56;
/** Ever harder, never beyond 200 points. */
const rubber = (distance: number) => 200 - 200 / (1 + distance / 360);

export function Refreshable({ refreshing, onRefresh, onMore, children }: Props) {
  const list = useRef<HTMLDivElement>(null);
  const spring = useRef<Spring>(undefined);

  const onRelease = useEffectEvent((speed: number) => {
    const enough = (spring.current?.value ?? 0) >= room;
    spring.current?.to(refreshing ? room : 0, speed / 4);
    if (enough && !refreshing) onRefresh();
  });

  useEffect(() => {
    const handle = list.current;
    if (!handle) return;
    const life = new AbortController();
    spring.current = new Spring(handle.firstElementChild as HTMLElement, (y) => ({
      transform: y ? `translateY(${y}px)` : "none",
    }));
    const mayStart = () => handle.scrollTop <= 0;
    watchPull({ handle, along: "clientY", spring: spring.current, mayStart, give: rubber, onRelease }, life.signal);
    return () => life.abort();
  }, []);

  useEffect(() => {
    spring.current?.to(refreshing ? room : 0);
  }, [refreshing]);

  const steer = () => {
    if (list.current) list.current.style.touchAction = list.current.scrollTop <= 0 ? "pan-x pan-down" : "";
  };
  useEffect(steer, []);

  return (
    <div ref={list} className={css.list} onScroll={steer}>
      <div>
        <div className={css.sign} data-turns={refreshing} role="progressbar" aria-label="正在刷新" aria-hidden={!refreshing} />
        {children}
        {onMore && <Near onNear={onMore} />}
      </div>
    </div>
  );
}
