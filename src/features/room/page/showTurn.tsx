import { when } from "mobx";
import { Toast } from "../../../kit/dialogs/Toast";
import { layers } from "../../../toolkit/layers";
import { joined } from "../../../toolkit/signals";
import { after } from "../../../toolkit/timers";
import css from "./showTurn.module.css";

/** In a game it is the user's own turn: nobody may miss that, wherever he looks. It goes with the turn, which may be short. */
export function showTurn(text: string, isTurn: () => boolean, life: AbortSignal) {
  const end = new AbortController();
  const signal = joined(life, end.signal);
  const panel = (
    <p className={css.turn} role="status">
      {text}
    </p>
  );
  Toast.dismiss();
  layers.show("notice", panel, signal);
  after(3500, signal, () => end.abort());
  when(
    () => !isTurn(),
    () => end.abort(),
    { signal },
  );
}
