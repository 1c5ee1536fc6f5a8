/*
 * Shows how far the closing of an account has come and offers the step that is open in that state.
 * `open` builds the model, and its `status` query feeds both the body and the button at the
 * bottom. In "Normal" the user reads the conditions and applies, in "PendingApproval" he can only
 * wait, and in "Approved" he confirms.
 */
import { observer } from "mobx-react-lite";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { AccountClosingModel } from "./AccountClosingModel";
import css from "./ApplyCancellation.module.css";
import { R } from "./R";

export const open = (entry: Entry) => new AccountClosingModel(entry);

export const View = observer(function ApplyCancellationScreen({
  model: { status, apply, confirm },
}: {
  model: AccountClosingModel;
}) {
  // Before the query has a value, `state` is undefined, so the page has no bottom button yet.
  const { state, phone = "" } = status.value ?? {};
  // One entry per state, so `feet[state]` finds the button. Applying needs the phone that receives
  // the code, so that button stays disabled without one.
  const feet = {
    Normal: (
      <BottomButton disabled={!phone} onTap={() => apply.run(phone)}>
        {R.string("cancel_apply")}
      </BottomButton>
    ),
    PendingApproval: undefined,
    Approved: (
      <BottomButton busy={confirm.busy} onTap={confirm.run}>
        {R.string("cancel_now")}
      </BottomButton>
    ),
  };
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("account_cancel_title")} />} bottomNavigationBar={state && feet[state]}>
      <QueryView of={status}>
        {(known) =>
          known.state === "Normal" ? (
            <Conditions obstacles={known.obstacles} />
          ) : (
            <Review isApproved={known.state === "Approved"} />
          )
        }
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * The obstacles are keyed by the number of the condition, which starts at 1, while `map` counts
 * from 0. The line at index 4 therefore looks up key 5.
 */
const Conditions = ({ obstacles }: { obstacles: Map<number, string> }) => (
  <article className={css.text}>
    <h2>{R.string("cancel_needs")}</h2>
    {R.array("cancel_conditions").map((line, index) => (
      <p key={line}>
        {line}
        {obstacles.has(index + 1) && <strong>{obstacles.get(index + 1)}</strong>}
      </p>
    ))}
    <h2>{R.string("cancel_then")}</h2>
    {R.array("cancel_consequences").map((line) => (
      <p key={line}>{line}</p>
    ))}
  </article>
);

const Review = ({ isApproved }: { isApproved: boolean }) => (
  <section className={css.review}>
    <Picture src={R.imagePath(isApproved ? "review_approved.png" : "review_pending.png")} width={125} />
    <h2>{R.string(isApproved ? "cancel_approved" : "cancel_pending")}</h2>
    {!isApproved && <p>{R.string("cancel_pending_note")}</p>}
  </section>
);
