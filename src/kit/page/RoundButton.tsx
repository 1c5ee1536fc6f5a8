import { Picture } from "../pictures/Picture";
import css from "./RoundButton.module.css";

interface Props {
  /** From a package's `R.imagePath`. */
  picture: string;
  label: string;
  onTap(): unknown;
}

/** Stands on a picture, in place of a title bar's buttons. */
export const RoundButton = ({ picture, label, onTap }: Props) => (
  <button type="button" className={css.round} aria-label={label} onClick={() => onTap()}>
    <Picture src={picture} />
  </button>
);
