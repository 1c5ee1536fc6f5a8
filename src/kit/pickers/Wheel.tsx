import { type CSSProperties, useLayoutEffect, useRef } from "react";
import { pointsToPx } from "../../toolkit/pointsToPx";
import css from "./Wheel.module.css";

interface Column {
  name: string;
  rows: readonly string[];
  selected: number;
  onSelect(index: number): void;
}

interface Props {
  columns: Column[];
  /** Row height and font size grow with the user's text size. */
  rowHeight: number;
  fontSize: number;
}

/**
 * Columns of rows that a finger turns. Each reports every row that
 * passes the middle, as a user may confirm before the wheel rests.
 */
export const Wheel = ({ columns, rowHeight, fontSize }: Props) => (
  <div className={css.wheel} style={{ "--row": `${rowHeight / 16}rem`, "--font-size": `${fontSize / 16}rem` } as CSSProperties}>
    {columns.map((column) => (
      <WheelColumn key={column.name} {...column} rowHeight={rowHeight} />
    ))}
  </div>
);

function WheelColumn({ name, rows, selected, onSelect, rowHeight }: Column & { rowHeight: number }) {
  const scroller = useRef<HTMLDivElement>(null);
  const inMiddle = useRef(0);
  useLayoutEffect(() => {
    if (selected !== inMiddle.current) scroller.current?.scrollTo(0, selected * pointsToPx(rowHeight));
    inMiddle.current = selected;
  }, [selected, rowHeight]);
  const turn = () => {
    const index = Math.round((scroller.current?.scrollTop ?? 0) / pointsToPx(rowHeight));
    if (index === inMiddle.current) return;
    inMiddle.current = index;
    onSelect(index);
  };
  return (
    <div ref={scroller} className={css.column} role="listbox" aria-label={name} onScroll={turn}>
      {rows.map((row, index) => (
        <button
          key={index} // not by text, as a row that moves would take the scroll position along
          type="button"
          role="option"
          aria-selected={index === selected}
          className={css.row}
          onClick={() => scroller.current?.scrollTo({ top: index * pointsToPx(rowHeight), behavior: "smooth" })}
        >
          {row}
        </button>
      ))}
    </div>
  );
}
