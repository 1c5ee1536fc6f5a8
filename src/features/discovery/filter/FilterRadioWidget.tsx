/*
 * Draws the options of one filter group as chips and writes a tap straight into the shared filter,
 * from which the pressed state is read back.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../../kit/controls/Button";
import type { Filter, FilterGroup } from "./Filter";
import css from "./FilterRadioWidget.module.css";

interface Props {
  filter: Filter;
  group: FilterGroup;
  /** `grid` has the title above three chips a row, `row` has all in one row. */
  layout?: "grid" | "row";
}

/**
 * Options are matched by value and not by name, so a preselected value that equals no option
 * leaves the chips unpressed. A tap on the pressed chip sets the same value again and doesn't
 * clear it.
 */
export const FilterRadioWidget = observer(function FilterRadioWidget({ filter, group, layout = "grid" }: Props) {
  const { key, name, options } = group;
  return (
    <fieldset className={css.group} data-layout={layout}>
      <legend>{name}</legend>
      <div className={css.chips}>
        {options.map(({ name, value }) => (
          <Button
            key={value.join()}
            size={layout === "row" ? "small" : "medium"}
            pressed={filter.isChosen(key, value)}
            onTap={() => filter.choose(key, value)}
          >
            {name}
          </Button>
        ))}
      </div>
    </fieldset>
  );
});
