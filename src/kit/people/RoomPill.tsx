import { Picture } from "../pictures/Picture";
import { R } from "./R";
import css from "./RoomPill.module.css";

/** A button that tells that a user is in a room now, and leads there. */
export const RoomPill = ({ text, isLarge, onTap }: { text: string; isLarge?: boolean; onTap(): unknown }) => (
  <button type="button" className={css.pill} data-large={isLarge} data-small onClick={() => onTap()}>
    {text}
    <Picture src={R.imagePath("living.svg")} width={12} height={10} />
  </button>
);
