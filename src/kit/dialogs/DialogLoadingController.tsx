import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";
import type { Entry } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { Loading } from "../loading/Loading";
import css from "./DialogLoadingController.module.css";
import "./overlay"; // registers "/dialog"
import { Toast } from "./Toast";

/** A small panel that covers the whole screen while a request runs. A controller shows one at a time. */
export class DialogLoadingController {
  label: string | undefined = undefined;
  #entry: Entry | undefined = undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  get exists() {
    return !!this.#entry && !this.#entry.ended;
  }

  show({ message, barrierDismissible = false }: { message?: string; barrierDismissible?: boolean } = {}) {
    this.label = message;
    if (this.exists) return;
    Toast.dismiss(); // a toast would lie across the panel, and is about something earlier
    const builder = () => <DialogLoading controller={this} />;
    const ground = stack.top?.ground === "night" ? "night" : "page"; // no white panel over a dark sheet
    this.#entry = stack.open("/dialog", { builder, isBarrierDismissible: barrierDismissible, ground }) as Entry;
  }

  setLabel(label: string | undefined) {
    this.label = label;
  }

  /** Closes only this panel, even if another dialog has opened above it. */
  close() {
    this.#entry?.close();
  }

  /** Covers the screen while `work` runs. With `mayGiveUp`, back aborts the wait. */
  async showWhile<Value>(message: string, work: () => Promise<Value>, { mayGiveUp = false } = {}): Promise<Value> {
    this.show({ message });
    try {
      const done = work();
      await Promise.allSettled([done]);
      if (mayGiveUp && !this.exists) throw new DOMException("Its user has given it up", "AbortError");
      return await done;
    } finally {
      this.close();
    }
  }
}

const DialogLoading = observer(function DialogLoading({ controller: { label } }: { controller: DialogLoadingController }) {
  return (
    <div className={css.panel}>
      <Loading />
      {label && <p className={css.label}>{label}</p>}
    </div>
  );
});
