import type { ReactNode } from "react";
import { type Entry, registerScreen } from "../../toolkit/PageStack";
import { viewport } from "../../toolkit/PhoneFrame";
import type { SafePromise } from "../../toolkit/SafePromise";
import { stack } from "../../toolkit/stack";
import css from "./overlay.module.css";

interface Overlay extends Partial<Pick<Entry, "veil" | "ground">> {
  /** Draws the content. A value passed to `close` becomes the result of the sheet or dialog. */
  builder(close: (value?: unknown) => void): ReactNode;
  isBarrierDismissible: boolean;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/sheet": { args: Overlay; gives: unknown };
    "/dialog": { args: Overlay; gives: unknown };
  }
}

// not loaded on demand, as a dialog must open at once
const chunk = {
  open(entry: Entry<Overlay>) {
    const { isBarrierDismissible: dismissible, veil = true, ground = "page" } = entry.args;
    Object.assign(entry, { dismissible, veil, ground });
    return entry;
  },
  View: ({ model: { args, close } }: { model: Entry<Overlay> }) => args.builder(close),
};
registerScreen("/sheet", async () => chunk, { kind: "sheet" });
registerScreen("/dialog", async () => chunk, { kind: "dialog" });

interface Options<Value> {
  builder(close: (value?: Value) => void): ReactNode;
  /** False: neither a tap outside nor a pull closes the sheet or dialog. */
  isBarrierDismissible?: boolean;
}

interface SheetOptions<Value> extends Options<Value>, Partial<Pick<Entry, "veil" | "ground">> {
  /** Maximum height, as a share of the screen's. From 1 on the sheet may cover it all. */
  maxHeightRatio?: number;
}

/** Opens a sheet with small contents, without a screen of its own. Resolves to undefined if dismissed. */
export function displayModalBottomSheet<Value>({
  builder,
  isBarrierDismissible = true,
  maxHeightRatio = 9 / 16,
  ...look
}: SheetOptions<Value>): SafePromise<Value | undefined> {
  const draw = (close: (value?: Value) => void) => (
    <div className={css.sheet} data-own-height style={{ maxHeight: viewport.height * maxHeightRatio }}>
      {builder(close)}
    </div>
  );
  return stack.push("/sheet", { builder: draw, isBarrierDismissible, ...look }) as SafePromise<Value | undefined>;
}

interface DialogOptions<Value> extends Options<Value> {
  /** Closes the dialog when aborted. */
  life?: AbortSignal | undefined;
}

/** Opens a dialog without a screen of its own. Resolves to undefined if dismissed. */
export function displayDialog<Value>({ builder, isBarrierDismissible = true, life }: DialogOptions<Value>) {
  const dialog = stack.open("/dialog", { builder, isBarrierDismissible });
  life?.addEventListener("abort", () => dialog.close(), { once: true });
  return dialog.result as SafePromise<Value | undefined>;
}
