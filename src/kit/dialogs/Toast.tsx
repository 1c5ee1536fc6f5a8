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

/** One short text that hides nothing. A new one takes the place of the last. Its time begins when the user can read it. */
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
  /** What can be read now. */
  get text() {
    return shown?.message;
  },
};

const ToastView = observer(function ToastView({ toast: { message, leaving } }: { toast: Shown }) {
  const box = useRef<HTMLDivElement>(null);
  const { top } = stack;
  const content = top?.content;
  const foot = bottomBarHeight();
  // again with each page, sheet or question that opens or closes meanwhile
  useLayoutEffect(() => {
    const stand = (find?: (toast: HTMLElement) => void) => {
      if (!box.current) return;
      find?.(box.current);
      hug(box.current.firstElementChild as HTMLElement);
    };
    stand();
    const life = new AbortController();
    // it is there since the first screen
    import("./freePlace").then(({ keepPlaced, placeToast }) => keepPlaced(() => stand(placeToast), life.signal), console.warn);
    return () => life.abort();
  }, [top, content, foot]);
  return (
    <div ref={box} className={css.toast} role="status" data-leaving={leaving || undefined} aria-hidden={leaving}>
      <p>{message}</p>
    </div>
  );
});

/** Lines of equal length are shorter than the box that they were broken for. */
function hug(text: HTMLElement) {
  text.style.width = "";
  const lines = document.createRange();
  lines.selectNodeContents(text);
  const { paddingLeft, paddingRight } = getComputedStyle(text);
  const width = lines.getBoundingClientRect().width + Number.parseFloat(paddingLeft) + Number.parseFloat(paddingRight);
  text.style.width = `${Math.ceil(width)}px`;
}

/** What the user reads of a failure. Nothing, where he left or sees the login sheet. */
export function shownErrorText(error: unknown): string | undefined {
  if (error instanceof LoginEnded || (error instanceof DOMException && error.name === "AbortError")) return undefined;
  return errorMessageOf(error);
}

/** `otherwise`: for a refusal without a reason. */
export function showError(error: unknown, otherwise = "") {
  const reason = shownErrorText(error);
  if (reason !== undefined) Toast.show(reason || otherwise);
}
