/*
 * Shows the three scores of a single rating in a sheet, each with its name, number and stars.
 */
import { observer } from "mobx-react-lite";
import { NumText } from "../../../kit/marks/NumText";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { Star } from "./Star";
import css from "./StarSimple.module.css";

/**
 * The order matters: a score is matched to its name by position, here and in the statistics panel.
 */
export const scoreNames = ["consistent_data", "attitude_status", "process_experience"] as const;

export const open = ({ args }: Entry<{ stars: number[] }>) => args.stars;

/**
 * A score missing from the list is shown as 0.00 with no stars.
 */
export const View = observer(function StarSimple({ model: stars }: { model: number[] }) {
  return (
    <section className={css.scores} data-own-height>
      {scoreNames.map((name, at) => (
        <div key={name}>
          {R.string(name)} <NumText>{(stars[at] ?? 0).toFixed(2)}</NumText>
          <Star value={stars[at] ?? 0} />
        </div>
      ))}
    </section>
  );
});
