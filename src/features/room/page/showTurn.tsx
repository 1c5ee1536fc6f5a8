import { Toast } from "../../../kit/dialogs/Toast";
import { layers } from "../../../toolkit/layers";
import { after } from "../../../toolkit/timers";
import css from "./showTurn.module.css";

/** In a game it is the user's own turn: nobody may miss that, wherever he looks. */
export function showTurn(text: string, life: AbortSignal) {
  Toast.dismiss();
  const panel = (
    <p className={css.turn} role="status">
      {text}
    </p>
  );
  after(3500, life, layers.show("notice", panel, life));
}
