import { when } from "mobx";
import { LoginEnded } from "../../base/requests/ask";
import { XhrError } from "../../base/requests/Xhr";
import { layers } from "../../toolkit/layers";
import { stack } from "../../toolkit/stack";
import { JsTimer } from "../../toolkit/timers";
import css from "./Toast.module.css";

interface Options {
  position?: "top" | "center" | "bottom";
  duration?: number;
}

const pageNow = () => stack.entries.findLast(({ screen }) => screen.kind === "page");

/** A page may keep a place at its top where short notices hide nothing: `data-notices`. On others they stand in the middle. */
function moveToFreePlace(toast: HTMLElement) {
  const place = [...document.querySelectorAll('[data-place="shown"] [data-notices]')].at(-1);
  if (!place) toast.dataset.position = "center";
  const free = place?.getBoundingClientRect();
  const whole = toast.offsetParent?.getBoundingClientRect();
  if (!free || free.width < 90 || !whole) return; // a long name leaves none: they stand over the title
  const [left, right] = [free.left - whole.left, whole.right - free.right];
  Object.assign(toast.style, { left: `${left}px`, right: `${right}px`, maxWidth: "none" });
  toast.style.top = `${free.top - whole.top + (free.height - toast.offsetHeight) / 2}px`;
}

let dismiss = () => {};

/** One short text above everything. A new one takes the place of the last. */
export const Toast = {
  show(message: string, { position = "center", duration = 3500 }: Options = {}) {
    dismiss();
    if (!message) return;
    let box: HTMLElement | null = null;
    let stopWaiting = () => {};
    const keep = (element: HTMLElement | null) => {
      if (element && element !== box && position === "top") moveToFreePlace(element);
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
      JsTimer.clearTimeout(arrival);
      stopWaiting();
      box?.setAttribute("data-leaving", "");
      box?.setAttribute("aria-hidden", "true");
      JsTimer.setTimeout(close, 250);
    };
    const timer = JsTimer.setTimeout(dismiss, duration);
    // what it speaks of often closes its page: it belongs to the one that is there then, and goes with it
    const arrival = JsTimer.setTimeout(() => {
      const page = pageNow();
      stopWaiting = when(
        () => pageNow() !== page,
        () => dismiss(),
      );
    }, 500);
  },
  dismiss: () => dismiss(),
};

/** Who left does not want to read of it; who lost the login sees the login sheet. */
export function showError(error: unknown) {
  if (error instanceof LoginEnded || (error instanceof DOMException && error.name === "AbortError")) return;
  // browsers tell of a broken line, or of what they do not allow, in their own English
  const said = error instanceof TypeError || error instanceof DOMException ? new XhrError("Unknown") : error;
  Toast.show(said instanceof Error ? said.message : `${said}`);
  if (said !== error) console.warn(error);
}
