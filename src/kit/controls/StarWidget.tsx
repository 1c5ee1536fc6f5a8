import { useState } from "react";
import { R } from "../../base/R";
import { Picture } from "../pictures/Picture";
import css from "./StarWidget.module.css";

interface Props {
  /** Number of full stars at first. Later only a tap changes it. */
  value: number;
  /** Name of what is rated, for screen readers. */
  label: string;
  size?: number;
  gap?: number;
  /** Without it the stars cannot be tapped. */
  onTap?: (value: number) => void;
}

export function StarWidget({ value, label, size = 20, gap = 0, onTap }: Props) {
  const [shown, show] = useState(value);
  const picture = (star: number) => (
    <Picture src={R.imagePath(star <= shown ? "icon_star.png" : "icon_star1.png")} width={size} />
  );
  const stars = [1, 2, 3, 4, 5];
  if (!onTap) {
    return (
      <span className={css.stars} style={{ gap }} role="img" aria-label={`${label} ${shown}/5`}>
        {stars.map((star) => (
          <span key={star}>{picture(star)}</span>
        ))}
      </span>
    );
  }
  const rate = (star: number) => {
    show(star);
    onTap(star);
  };
  return (
    <fieldset className={css.stars} style={{ gap }} aria-label={label}>
      {stars.map((star) => (
        <button key={star} type="button" aria-label={`${star}`} aria-pressed={star === shown} onClick={() => rate(star)}>
          {picture(star)}
        </button>
      ))}
    </fieldset>
  );
}
