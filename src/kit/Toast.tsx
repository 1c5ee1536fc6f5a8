import { LoginEnded } from "../base/ask";
import { layers } from "../toolkit/layers";
import { JsTimer } from "../toolkit/timers";
import css from "./Toast.module.css";

type Position = "top" | "center" | "bottom";

let close = () => {};
let timer = 0;

/** One short text above everything. A new one takes the place of the last. */
export const Toast = {
  show(message: string, { position = "center", duration = 3500 }: { position?: Position; duration?: number } = {}) {
    if (!message) return;
    Toast.dismiss();
    close = layers.show(
      "notice",
      <div className={css.toast} data-position={position} role="status">
        {message}
      </div>,
    );
    timer = JsTimer.setTimeout(Toast.dismiss, duration);
  },
  dismiss() {
    JsTimer.clearTimeout(timer);
    close();
  },
};

/** Who left does not want to read of it; who lost the login sees the login sheet. */
export function showError(error: unknown) {
  if (error instanceof LoginEnded || (error instanceof DOMException && error.name === "AbortError")) return;
  Toast.show(error instanceof Error ? error.message : `${error}`);
}
