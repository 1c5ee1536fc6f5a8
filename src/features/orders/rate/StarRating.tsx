import type { CSSProperties } from "react";
import { R } from "../../../base/R";
import { Picture } from "../../../kit/pictures/Picture";
import css from "./StarRating.module.css";

interface Props {
  label: string;
  stars: number;
  /** Places the stars below the label, and makes them larger. */
  isAlone?: boolean;
  onRate(stars: number): void;
}

/** Five stars that light up one after another, up to the tapped one. */
export const StarRating = ({ label, stars, isAlone, onRate }: Props) => (
  <fieldset className={css.row} data-alone={isAlone} aria-label={label}>
    <span>{label}</span>
    {[1, 2, 3, 4, 5].map((star) => (
      <button key={star} type="button" aria-label={`${star}`} aria-pressed={star === stars} onClick={() => onRate(star)}>
        <Picture src={R.imagePath("icon_star1.png")} width={isAlone ? 40 : 28} />
        <i data-lit={star <= stars} style={{ "--turn": star } as CSSProperties}>
          <Picture src={R.imagePath("icon_star.png")} width={isAlone ? 40 : 28} />
        </i>
      </button>
    ))}
  </fieldset>
);
