/*
 * Shows three figures of a companion, each beside a score with a mark for high or low. `open`
 * makes the query that loads them for a `uid`, `View` draws it through `QueryView`, and `Rows`
 * pairs figures and scores by position.
 */
import { observer } from "mobx-react-lite";
import { showError } from "../../../kit/dialogs/Toast";
import { Query } from "../../../kit/loading/Query";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { loadCredit } from "../profileApi";
import { R } from "../R";
import css from "./CreditTip.module.css";
import { creditPicture } from "./creditPicture";

/**
 * Leaves out the empty result of `loadCredit`, which `open` turns into an error.
 */
type Credit = NonNullable<Awaited<ReturnType<typeof loadCredit>>>;

export const open = ({ args: { uid }, life }: Entry<{ uid: number }>) =>
  new Query(life, async (signal) => {
    // A failed load goes to `showError`. Whatever leaves no credit here ends in the throw below,
    // so the query does not succeed with an empty value.
    const credit = await loadCredit(uid, signal).catch(showError);
    if (credit) return credit;
    throw new Error(R.string("server_error"));
  });

/** A companion's figures, compared with what is usual. */
export const View = observer(function CreditTip({ model }: { model: Query<Credit> }) {
  return (
    <section className={css.tip} data-own-height>
      <QueryView of={model}>{(credit) => <Rows credit={credit} />}</QueryView>
    </section>
  );
});

function Rows({ credit: { level, orders, rate, scores } }: { credit: Credit }) {
  // The order matters: the first row takes `scores[0]`, the second `scores[1]`, so a row cannot be
  // moved alone.
  const rows = [
    ["popularity_level", <Picture key="" src={creditPicture(level)} width={24} />, "consistent_data"],
    ["number_of_invitations", R.string("few_count", orders), "attitude_status"],
    ["achieving_rate", `${rate}%`, "process_experience"],
  ] as const;
  const lines = rows.map(([fact, value, question], at) => {
    // A missing entry counts as 0 and high. Whole scores get a decimal, so 0 shows as "0.0" and 5
    // as "5.0", while 4.85 stays as it is.
    const { value: score = 0, isHigh = true } = scores[at] ?? {};
    return (
      <dl key={fact}>
        <dt>{R.string(fact)}：</dt>
        <dd>{value}</dd>
        <dt>{R.string(question)}：</dt>
        <dd>
          <NumText>{Number.isInteger(score) ? score.toFixed(1) : score}</NumText>
          <Picture
            src={R.imagePath(isHigh ? "level_high.png" : "level_low.png")}
            width={14}
            alt={R.string(isHigh ? "higher" : "lower")}
          />
        </dd>
      </dl>
    );
  });
  return <div className={css.facts}>{lines}</div>;
}
