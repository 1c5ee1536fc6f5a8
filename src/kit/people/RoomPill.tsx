import { Picture } from "../Picture";
import { R } from "./R";
import css from "./RoomPill.module.css";

/** Somebody is in a room now, and a tap leads there. */
export const RoomPill = ({ text, onTap }: { text: string; onTap(): unknown }) => (
  <button type="button" className={css.pill} onClick={() => onTap()}>
    {text}
    <Picture src={R.imagePath("living.svg")} width={12} height={10} />
  </button>
);
