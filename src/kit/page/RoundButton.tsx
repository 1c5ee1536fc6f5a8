import { Picture } from "../pictures/Picture";
import css from "./RoundButton.module.css";

interface Props {
  /** Address of a picture of the app, from `R.imagePath`. */
  picture: string;
  label: string;
  onTap(): unknown;
}

/** A button that stands on a picture, on pages without a title bar. */
export const RoundButton = ({ picture, label, onTap }: Props) => (
  <button type="button" className={css.round} aria-label={label} onClick={() => onTap()}>
    <Picture src={picture} />
  </button>
);
