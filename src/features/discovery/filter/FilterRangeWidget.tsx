/*
 * Lets the user choose the two ends of a range by dragging. The thumbs live in local state in the
 * order of the inputs, while the filter gets a sorted copy at each move, so the lower end comes
 * first in a request.
 */
import { observer } from "mobx-react-lite";
import { type CSSProperties, useState } from "react";
import { R } from "../R";
import type { Filter, FilterGroup } from "./Filter";
import css from "./FilterRangeWidget.module.css";

/** A track with two thumbs. They may pass each other, because where they meet only one can be dragged. */
export const FilterRangeWidget = observer(function FilterRangeWidget({ filter, group }: { filter: Filter; group: FilterGroup }) {
  const { key, name, min, max } = group;
  // Read from the filter only at mount. A choice that isn't two values starts the thumbs at the
  // full range, and the filter keeps its own value until a thumb moves.
  const [thumbs, setThumbs] = useState(() => {
    const chosen = filter.chosen.get(key)?.map(Number);
    return chosen?.length === 2 ? chosen : [min, max];
  });
  const inOrder = (values: number[]) => values.toSorted((a, b) => a - b);
  const [from = min, to = max] = inOrder(thumbs);
  // With min 18 and max 58, a thumb at 28 stands at 25%. The `|| 1` avoids a division by zero when
  // min equals max.
  const share = (value: number) => `${((value - min) / (max - min || 1)) * 100}%`;
  const style = { "--from": share(from), "--to": share(to) } as CSSProperties;
  const move = (at: number, value: number) => {
    const moved = thumbs.map((old, other) => (other === at ? value : old));
    setThumbs(moved);
    filter.choose(key, inOrder(moved).map(String));
  };
  return (
    <fieldset className={css.range}>
      <legend>{name}</legend>
      <span>{R.string("age_year", from)}</span>
      <div className={css.track} style={style}>
        {thumbs.map((value, at) => (
          <input
            key={["one", "other"][at]}
            type="range"
            min={min}
            max={max}
            value={value}
            aria-label={R.string(value < to || (from === to && at === 0) ? "at_least" : "at_most", name)}
            onChange={({ target }) => move(at, target.valueAsNumber)}
          />
        ))}
      </div>
      <span>{R.string("age_year", to)}</span>
    </fieldset>
  );
});
