import { when } from "mobx";
import { Util } from "../../../base/phone/Util";
import { Toast } from "../../../kit/dialogs/Toast";
import { overlays } from "../../../toolkit/overlays";
import { anySignal } from "../../../toolkit/signals";
import { runAfter } from "../../../toolkit/timers";
import css from "./showTurn.module.css";

/**
 * Shows the user that it is his turn in a game, on whatever page he is, or as soon as he is back in the app. The text disappears
 * with the turn, which may be short.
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
