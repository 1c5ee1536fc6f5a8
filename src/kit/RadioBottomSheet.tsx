import type { ReactNode } from "react";
import { R } from "../base/R";
import { displayModalBottomSheet } from "./overlay";
import css from "./RadioBottomSheet.module.css";
import { SheetPanel } from "./SheetPanel";

/** One choice. Callers add what they need to know it by. */
export interface SheetItem {
  label: string;
}

interface Options<Item> {
  title: string;
  /** What a row shows in place of the label. */
  render?(item: Item): ReactNode;
  showCancel?: boolean;
}

/** Gives the item that was chosen, and nothing when there was no choice. */
export const RadioBottomSheet = {
  show<Item extends SheetItem>(items: readonly Item[], { title, render, showCancel = true }: Options<Item>) {
    return displayModalBottomSheet<Item>({
      ground: "none",
      builder: (close) => (
        <SheetPanel title={title} submitLabel={showCancel ? R.string("cancel") : undefined} onSubmit={() => close()}>
          {items.map((item, index) => (
            <button key={index} type="button" className={css.item} onClick={() => close(item)}>
              {render?.(item) ?? item.label}
            </button>
          ))}
        </SheetPanel>
      ),
    });
  },
};
