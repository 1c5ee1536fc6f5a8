import { observer } from "mobx-react-lite";
import type { CSSProperties } from "react";
import { R } from "../R";
import type { Filter, FilterGroup } from "./Filter";
import css from "./FilterRangeWidget.module.css";

/** A track with two thumbs, which cannot pass each other. */
export const FilterRangeWidget = observer(function FilterRangeWidget({ filter, group }: { filter: Filter; group: FilterGroup }) {
  const { key, name, min, max } = group;
  const chosen = filter.chosen.get(key)?.map(Number);
  const [from = min, to = max] = chosen?.length === 2 ? chosen : [];
  const share = (value: number) => `${((value - min) / (max - min || 1)) * 100}%`;
  const style = { "--from": share(from), "--to": share(to) } as CSSProperties;
  const thumb = (end: "from" | "to", value: number, change: (value: number) => [number, number]) => (
    <input
      type="range"
      min={min}
      max={max}
      value={value}
      aria-label={R.string(end === "from" ? "at_least" : "at_most", name)}
      onChange={({ target }) => filter.choose(key, change(target.valueAsNumber).map(String))}
    />
  );
  return (
    <fieldset className={css.range}>
      <legend>{name}</legend>
      <span>{R.string("age_year", from)}</span>
      <div className={css.track} style={style}>
        {thumb("from", from, (value) => [Math.min(value, to), to])}
        {thumb("to", to, (value) => [from, Math.max(value, from)])}
      </div>
      <span>{R.string("age_year", to)}</span>
    </fieldset>
  );
});
