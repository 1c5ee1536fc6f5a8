import { when } from "mobx";
import { Util } from "../../../base/phone/Util";
import { Toast } from "../../../kit/dialogs/Toast";
import { overlays } from "../../../toolkit/overlays";
import { anySignal } from "../../../toolkit/signals";
import { runAfter } from "../../../toolkit/timers";
import css from "./showTurn.module.css";

/**
 * In a game it is the user's own turn: nobody may miss that, wherever he looks, and whoever looks away reads it when he is back.
 * It goes with the turn, which may be short.
 */
export function showTurn(text: string, isTurn: () => boolean, life: AbortSignal) {
  const end = new AbortController();
  const signal = anySignal(life, end.signal);
  const panel = (
    <p className={css.turn} role="status">
      {text}
    </p>
  );
  const show = () => {
    Toast.dismiss();
    overlays.show("turn", panel, signal);
    runAfter(3500, signal, () => end.abort());
  };
  when(
    () => !isTurn(),
    () => end.abort(),
    { signal },
  );
  when(() => Util.isAppActive, show, { signal });
}
