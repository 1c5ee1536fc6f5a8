import type { CSSProperties } from "react";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./Star.module.css";

/** Full stars, and for a fraction one that is half lit or unlit. The row is not padded to five stars. */
export function starsFor(value: number): { full: number; last?: "icon_star1.png" | "icon_star2.png" } {
  const full = Math.min(5, Math.max(0, Math.trunc(value) || 0));
  const part = full < 5 ? value - full : 0;
  return part > 0 ? { full, last: part >= 0.5 ? "icon_star2.png" : "icon_star1.png" } : { full };
}

const [star = ""] = R.imagePath("icon_star.png").split("#");

/** `size` is that of one star. */
export function Star({ value, size = 15 }: { value: number; size?: number }) {
  const { full, last } = starsFor(value);
  // drawn as one element, because hundreds of rows show stars
  const row = { width: full * size, height: size, "--size": `${size}px`, "--star": `url("${star}")` } as CSSProperties;
  return (
    <span className={css.stars} role="img" aria-label={`${value}/5`}>
      <i style={row} />
      {last && <Picture src={R.imagePath(last)} width={size} />}
    </span>
  );
}
