import type { ReactNode } from "react";
import { R } from "../base/R";
import { displayModalBottomSheet } from "./overlay";
import css from "./RadioBottomSheet.module.css";
import { SheetPanel } from "./SheetPanel";

/** One choice. Callers add what they need to know it by. */
export interface SheetItem {
  label: string;
  /** What nobody should choose in passing stands there in red. */
  isGrave?: boolean | undefined;
}

interface Options<Item> {
  title: string;
  /** Of whom the title speaks. */
  icon?: string | undefined;
  /** What a row shows in place of the label. */
  render?(item: Item): ReactNode;
  showCancel?: boolean;
}

/** Gives the item that was chosen, and nothing when there was no choice. */
export const RadioBottomSheet = {
  show<Item extends SheetItem>(items: readonly Item[], { title, icon, render, showCancel = true }: Options<Item>) {
    return displayModalBottomSheet<Item>({
      ground: "none",
      maxHeightRatio: 0.85,
      builder: (close) => (
        <SheetPanel title={title} icon={icon} submitLabel={showCancel ? R.string("cancel") : undefined} onSubmit={() => close()}>
          {items.map((item, index) => (
            <button key={index} type="button" className={css.item} data-grave={item.isGrave} onClick={() => close(item)}>
              {render?.(item) ?? item.label}
            </button>
          ))}
        </SheetPanel>
      ),
    });
  },
};
