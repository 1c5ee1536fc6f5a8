import { Picture } from "../pictures/Picture";
import css from "./AgeChip.module.css";
import { R } from "./R";

/** `sex` 1: a man, 2: a woman. Draws nothing for a user who has told neither. */
export const AgeChip = ({ sex = 0, age = 0 }: { sex?: number | undefined; age?: number | undefined }) =>
  sex > 0 ? (
    <span className={css.chip} data-sex={sex} role="img" aria-label={`${R.string(sex === 1 ? "male" : "female")} ${age || ""}`}>
      <Picture src={R.imagePath(sex === 1 ? "boys.svg" : "girls.svg")} width={9} />
      {age > 0 && age}
    </span>
  ) : null;
