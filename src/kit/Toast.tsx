import { LoginEnded } from "../base/ask";
import { layers } from "../toolkit/layers";
import { JsTimer } from "../toolkit/timers";
import css from "./Toast.module.css";

interface Options {
  position?: "top" | "center" | "bottom";
  duration?: number;
}

let dismiss = () => {};

/** One short text above everything. A new one takes the place of the last. */
export const Toast = {
  show(message: string, { position = "center", duration = 3500 }: Options = {}) {
    dismiss();
    if (!message) return;
    let box: HTMLElement | null = null;
    const keep = (element: HTMLElement | null) => {
      box = element ?? box;
    };
    const close = layers.show(
      "notice",
      <div ref={keep} className={css.toast} data-position={position} role="status">
        {message}
      </div>,
    );
    dismiss = () => {
      dismiss = () => {};
      JsTimer.clearTimeout(timer);
      box?.setAttribute("data-leaving", "");
      box?.setAttribute("aria-hidden", "true");
      JsTimer.setTimeout(close, 250);
    };
    const timer = JsTimer.setTimeout(dismiss, duration);
  },
  dismiss: () => dismiss(),
};

/** Who left does not want to read of it; who lost the login sees the login sheet. */
export function showError(error: unknown) {
  if (error instanceof LoginEnded || (error instanceof DOMException && error.name === "AbortError")) return;
  Toast.show(error instanceof Error ? error.message : `${error}`);
}
