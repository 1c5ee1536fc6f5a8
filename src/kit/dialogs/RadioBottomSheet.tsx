import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useRef } from "react";
import { R } from "../../base/R";
import { useTapGuard } from "../../toolkit/useTapGuard";
import { displayModalBottomSheet } from "./overlay";
import css from "./RadioBottomSheet.module.css";
import { SheetPanel } from "./SheetPanel";

/** One choice. Callers add fields of their own to recognise it. */
export interface SheetItem {
  label: string;
  /** Shown in red, for choices that are hard to undo. */
  isDestructive?: boolean | undefined;
}

interface Options<Item> {
  title: string;
  /** Avatar of the person whom the title names. */
  icon?: string | undefined;
  /** Draws a row in place of its label. */
  render?(item: Item): ReactNode;
  showCancel?: boolean;
}

/** Resolves to the chosen item, or to undefined if the sheet was dismissed. */
export const RadioBottomSheet = {
  /** Observes `items` if it is a function: rows can disappear, and the sheet closes with the last one. */
  show<Item extends SheetItem>(
    items: readonly Item[] | (() => readonly Item[]),
    { title, icon, render, showCancel = true }: Options<Item>,
  ) {
    return displayModalBottomSheet<Item>({
      ground: "none",
      maxHeightRatio: 0.85,
      builder: (close) => (
        <SheetPanel title={title} icon={icon} submitLabel={showCancel ? R.string("cancel") : undefined} onSubmit={() => close()}>
          <Choices items={typeof items === "function" ? items : () => items} render={render} close={close} />
        </SheetPanel>
      ),
    });
  },
};

interface Props<Item> {
  items(): readonly Item[];
  render: ((item: Item) => ReactNode) | undefined;
  close(item?: Item): void;
}

const labelOf = ({ label }: SheetItem) => label;

const Choices = observer(function Choices<Item extends SheetItem>({ items, render, close }: Props<Item>) {
  const list = useRef<HTMLDivElement>(null);
  const offered = items();
  useTapGuard(list, offered, labelOf);
  const isEmpty = !offered.length;
  useEffect(() => {
    if (isEmpty) close();
  }, [isEmpty]);
  return (
    <div ref={list} className={css.items}>
      {offered.map((item, index) => (
        <button key={index} type="button" className={css.item} data-grave={item.isDestructive} onClick={() => close(item)}>
          {render?.(item) ?? item.label}
        </button>
      ))}
    </div>
  );
});
