import { Util } from "../../../base/phone/Util";
import { NumText } from "../../../kit/marks/NumText";
import css from "./rows.module.css";

/** A sum with the name of the app's coins, as in the payment. */
export const Coins = ({ children }: { children: string | number }) => (
  <span className={css.coins}>
    <NumText>{children}</NumText>
    <small>{Util.coin}</small>
  </span>
);
