/*
 * Draws a way to log in as a picture button that passes its name on as `aria-label` and its tap to
 * `onTap`.
 */
import { Picture } from "../../../kit/Picture";
import { R } from "../R";
import css from "./LoginSheet.module.css";

interface Props {
  picture: "login_wechat.svg" | "login_qq.svg" | "login_phone.svg";
  name: string;
  onTap(): void;
}

/** One way to log in. */
export const Way = ({ picture, name, onTap }: Props) => (
  <button type="button" className={css.way} aria-label={name} onClick={onTap}>
    <Picture src={R.imagePath(picture)} width={45} />
  </button>
);
