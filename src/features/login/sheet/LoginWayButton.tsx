/*
 * Draws one way to log in as a picture button, with its name passed on as `aria-label`.
 */
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./LoginSheet.module.css";

/**
 * The type of `picture` in the props derives from this list, so a picture added here is both
 * accepted and preloaded.
 */
const pictures = ["login_wechat.svg", "login_qq.svg", "login_phone.svg"] as const;
// preloads the pictures, so that they do not appear one by one
if (globalThis.Image) for (const picture of pictures) new Image().src = R.imagePath(picture);

interface Props {
  picture: (typeof pictures)[number];
  name: string;
  onTap(): void;
}

export const LoginWayButton = ({ picture, name, onTap }: Props) => (
  <button type="button" className={css.way} aria-label={name} onClick={onTap}>
    <Picture src={R.imagePath(picture)} width={45} />
  </button>
);
