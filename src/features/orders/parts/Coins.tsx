import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import css from "./rows.module.css";

/** A sum in coins. */
export const Coins = ({ children, size = 16 }: { children: string | number; size?: number }) => (
  <span className={css.coins}>
    <NumText>{children}</NumText>
    <Picture src={R.imagePath("money.png")} width={size} />
  </span>
);
