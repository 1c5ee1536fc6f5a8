import { useLayoutEffect, useRef } from "react";
import { seatPointOnLayer } from "./getPointByUid";
import css from "./SeatLight.module.css";

/** The light under the seat whose turn it is. Place it after the seats, whose pictures it measures. */
export function SeatLight({ position }: { position: number }) {
  const light = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const { parentElement: layer, style } = light.current as HTMLSpanElement;
    if (!layer) return;
    const put = () => {
      const place = seatPointOnLayer(position, layer);
      if (place) style.translate = `${place.x + place.size / 2}px ${place.y + place.size / 2}px`;
      style.opacity = place ? "1" : "0";
    };
    put();
    const size = new ResizeObserver(put); // when the phone is turned or the text grows
    size.observe(layer);
    return () => size.disconnect();
  }, [position]);
  return <span ref={light} className={css.light} />;
}
