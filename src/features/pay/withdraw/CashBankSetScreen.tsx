/*
 * Shows the bank account form with a notice and, once something was submitted, the state of its
 * check. A tap on a row runs that row's own `edit` through the model, and the row then shows the
 * new value from `card`. The button at the foot submits the whole card. It appears only after the
 * saved card has loaded, since that load fills the fields.
 */
import { observer } from "mobx-react-lite";
import { ListTile } from "../../../kit/lists/ListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { CashBankSetModel } from "./CashBankSetModel";
import { R } from "./R";
import css from "./withdraw.module.css";

export const open = ({ life }: Entry) => new CashBankSetModel(life);

export const View = observer(function CashBankSetScreen({ model }: { model: CashBankSetModel }) {
  const { known, submit } = model;
  const foot = (
    <BottomButton busy={submit.busy} onTap={submit.run}>
      {R.string("card_submit")}
    </BottomButton>
  );
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("card_title")} />} bottomNavigationBar={known.value && foot}>
      <QueryView of={known}>
        {({ state }) => (
          <>
            {state > 0 && <Review state={state} />}
            <p className={css.notice}>{R.string("card_notice")}</p>
            {model.rows.map((row) => (
              <ListTile
                key={row.field}
                title={row.title}
                subTitle={model.card[row.field] || <span className={css.hint}>{row.hint}</span>}
                onTap={() => model.edit.run(row)}
              />
            ))}
          </>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * Texts for the two states that have one of their own; `Review` falls back to the text for a
 * passed check.
 */
const texts = { 1: "setting_apply_waiting_result", 2: "setting_apply_failed" } as const;

/**
 * Rendered only for states above 0. State 2 gives the text for a failure, while state 3 isn't in
 * `texts` and so gets the fallback, with the picture. The cast to 1 only satisfies the compiler;
 * at run time the lookup may well give undefined.
 */
const Review = ({ state }: { state: number }) => (
  <p className={css.state}>
    {state === 3 && <Picture src={R.imagePath("check_passed.png")} width={66} />}
    {R.string(texts[state as 1] ?? "setting_apply_pass")}
  </p>
);
