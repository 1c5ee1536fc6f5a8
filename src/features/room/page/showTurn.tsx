import { when } from "mobx";
import { Util } from "../../../base/phone/Util";
import { Toast } from "../../../kit/dialogs/Toast";
import { anySignal } from "../../../toolkit/anySignal";
import { overlays } from "../../../toolkit/overlays";
import { runAfter } from "../../../toolkit/timers";
import css from "./showTurn.module.css";

/** Shows the user that it is his turn, on any page. The text waits for his return to the app, and ends with the turn. */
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
