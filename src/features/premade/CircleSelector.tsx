/*
 * Draws a labelled group of number buttons and reports a tap to the caller. It keeps no state, so
 * the pressed button changes once the caller passes the new number back as `selected`.
 */
import css from "./CircleSelector.module.css";

interface Props {
  label: string;
  /**
   * The numbers must differ from each other, as each is also the React key of its button.
   */
  needCounts: number[];
  selected: number;
  onSelectionChanged(count: number): void;
}

/** A row of numbers, of which one is chosen. */
export const CircleSelector = ({ label, needCounts, selected, onSelectionChanged }: Props) => (
  <fieldset className={css.numbers} aria-label={label}>
    {needCounts.map((count) => (
      <button key={count} type="button" aria-pressed={count === selected} onClick={() => onSelectionChanged(count)}>
        {count}
      </button>
    ))}
  </fieldset>
);
