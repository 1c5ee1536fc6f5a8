import { observable, runInAction, when } from "mobx";
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import { Util } from "../../base/phone/Util";
import { LoginEnded } from "../../base/session/LoginEnded";
import { errorMessageOf } from "../../base/words/errorMessageOf";
import { bottomBarHeight } from "../../toolkit/bottomBar";
import { overlays } from "../../toolkit/overlays";
import { stack } from "../../toolkit/stack";
import { JsTimer } from "../../toolkit/timers";
import css from "./Toast.module.css";

interface Shown {
  message: string;
  leaving: boolean;
}

let shown: Shown | undefined;
let dismiss = () => {};

/**
 * A short text that covers nothing important. A new one replaces the last. Its time begins once the app is in the foreground.
 */
export const Toast = {
  show(message: string, { duration = 3500 } = {}) {
    dismiss();
    if (!message) return;
    let timer = 0;
    const toast: Shown = observable({ message, leaving: false });
    const close = overlays.show("notice", <ToastView toast={toast} />);
    const leave = () => {
      if (toast.leaving) return;
      shown = undefined;
      JsTimer.clearTimeout(timer);
      stopLooking();
      runInAction(() => (toast.leaving = true));
      JsTimer.setTimeout(close, 280);
    };
    const stopLooking = when(
      () => Util.isAppActive,
      () => (timer = JsTimer.setTimeout(leave, duration)),
    );
    shown = toast;
    dismiss = leave;
  },
  dismiss: () => dismiss(),
  /** The text that is shown now. */
  get text() {
    return shown?.message;
  },
};

const ToastView = observer(function ToastView({ toast: { message, leaving } }: { toast: Shown }) {
  const box = useRef<HTMLDivElement>(null);
  const { top } = stack;
  const content = top?.content;
  const foot = bottomBarHeight();
  // places the toast again whenever a page, sheet or dialog opens or closes
  useLayoutEffect(() => {
    const stand = (find?: (toast: HTMLElement) => void) => {
      if (!box.current) return;
      find?.(box.current);
      hug(box.current.firstElementChild as HTMLElement);
    };
    stand();
    const life = new AbortController();
    // loaded on demand, to keep it out of the initial bundle that toasts belong to
    import("./freePlace").then(
      ({ watchPanelSize, placeToast }) => watchPanelSize(() => stand(placeToast), life.signal),
      console.warn,
    );
    return () => life.abort();
  }, [top, content, foot]);
  return (
    <div ref={box} className={css.toast} role="status" data-leaving={leaving || undefined} aria-hidden={leaving}>
      <p>{message}</p>
    </div>
  );
});

/** Shrinks the box to its text, as balanced lines are shorter than the width that they were wrapped for. */
function hug(text: HTMLElement) {
  text.style.width = "";
  const lines = document.createRange();
  lines.selectNodeContents(text);
  const { paddingLeft, paddingRight } = getComputedStyle(text);
  const width = lines.getBoundingClientRect().width + Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
  text.style.width = `${Math.ceil(width)}px`;
}

/** The message of an error for the user. Undefined if he left the page or sees the login sheet. */
export function shownErrorText(error: unknown): string | undefined {
  if (error instanceof LoginEnded || (error instanceof DOMException && error.name === "AbortError")) return undefined;
  return errorMessageOf(error);
}

/** Shows an error as a toast. `otherwise`: text for a refusal without a reason. */
export function showError(error: unknown, otherwise = "") {
  const reason = shownErrorText(error);
  if (reason !== undefined) Toast.show(reason || otherwise);
}
