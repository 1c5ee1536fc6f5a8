/*
 * Shows the stars and the text of one vote under a heading, with one row for each label. A row
 * takes its stars by position, and a paragraph follows only if the vote has a text.
 */
import { StarWidget } from "../../../kit/controls/StarWidget";
import type { Order } from "../../../kit/orders/Order";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import css from "./OwnOrderRating.module.css";

/**
 * The order matters: the first label goes with `stars[0]`, and a missing entry shows as 0.
 */
const labels = ["order_informational_consistency", "order_attitude_status", "order_process_experience"] as const;

/** The rating that the user gave the other side. */
export const OwnOrderRating = ({ vote: { stars, text } }: { vote: Order["votes"][number] }) => (
  <>
    <div className={rows.line} />
    <h2 className={css.title}>{R.string("order_evaluate")}</h2>
    {labels.map((label, index) => (
      <div key={label} className={rows.row}>
        <span className={css.label}>{R.string(label)}</span>
        <StarWidget value={stars[index] ?? 0} label={R.string(label)} />
      </div>
    ))}
    {text && <p className={css.text}>{text}</p>}
  </>
);
