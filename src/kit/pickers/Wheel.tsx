import { type CSSProperties, useLayoutEffect, useRef } from "react";
import css from "./Wheel.module.css";

interface Column {
  name: string;
  rows: readonly string[];
  selected: number;
  onSelect(index: number): void;
}

interface Props {
  columns: Column[];
  rowHeight: number;
  fontSize: number;
}

/** Columns of texts that the finger turns. Each reports the row in its middle once it rests. */
export const Wheel = ({ columns, rowHeight, fontSize }: Props) => (
  <div className={css.wheel} style={{ "--row": `${rowHeight}px`, "--font-size": `${fontSize}px` } as CSSProperties}>
    {columns.map((column) => (
      <WheelColumn key={column.name} {...column} rowHeight={rowHeight} />
    ))}
  </div>
);

function WheelColumn({ name, rows, selected, onSelect, rowHeight }: Column & { rowHeight: number }) {
  const scroller = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    scroller.current?.scrollTo(0, selected * rowHeight);
  }, [selected, rows, rowHeight]);
  const rest = () => {
    const index = Math.round((scroller.current?.scrollTop ?? 0) / rowHeight);
    if (index !== selected) onSelect(index);
  };
  return (
    <div ref={scroller} className={css.column} role="listbox" aria-label={name} onScrollEnd={rest}>
      {rows.map((row, index) => (
        <button
          key={row}
          type="button"
          role="option"
          aria-selected={index === selected}
          className={css.row}
          onClick={() => scroller.current?.scrollTo({ top: index * rowHeight, behavior: "smooth" })}
        >
          {row}
        </button>
      ))}
    </div>
  );
}
