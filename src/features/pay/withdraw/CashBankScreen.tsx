/*
 * Shows the form for a payout: the field for the sum, the bank details and a button at the foot.
 * The model holds the text and the terms, and `QueryView` renders the content from the loaded
 * terms. The bank details can't be edited here; the action in the app bar opens another page for
 * them. `Amount` is an observer of its own, so typing renders it again without the whole screen.
 */
import { observer } from "mobx-react-lite";
import type { IncomeKind } from "../../../../wire/earnings";
import { ListTile } from "../../../kit/lists/ListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { CashBankModel } from "./CashBankModel";
import { R } from "./R";
import { netPayoutOf } from "./sums";
import css from "./withdraw.module.css";
import type { WithdrawalTerms } from "./withdrawApi";

export const open = (entry: Entry<{ from: IncomeKind }>) => new CashBankModel(entry);

export const View = observer(function CashBankScreen({ model }: { model: CashBankModel }) {
  const { terms, submit, isEnough } = model;
  // The order matters: the terms are fetched again only once the pushed page has settled, as a
  // fetch before that could miss the change made there.
  const openCard = async () => {
    await stack.push("/cashBankCardSet", {});
    await terms.refresh(); // the rows below show the chosen bank account
  };
  const bar = (
    <BaseAppBar title={R.string("setting_withdraw_to_band_or_alipay")} actionTitle={R.string("setting")} onPressed={openCard} />
  );
  // A balance below the minimum changes the look and the label of the button. The tap runs the
  // same `submit` in both cases.
  const foot = (
    <BottomButton kind={isEnough ? "main" : "plain"} busy={submit.busy} onTap={submit.run}>
      {R.string(isEnough ? "setting_apply_withdraw" : "setting_not_to_withdraw")}
    </BottomButton>
  );
  // The button is absent until the terms are there, because `submit` takes the bank details from
  // them.
  return (
    <OverflowScaffold appBar={bar} bottomNavigationBar={terms.value && foot}>
      <QueryView of={terms}>
        {(value) => (
          <>
            <Amount model={model} terms={value} />
            {rowsOf(value).map(({ title, value, hint }) => (
              <ListTile key={title} title={title} subTitle={value || <span className={css.hint}>{hint}</span>} hasArrow={false} />
            ))}
          </>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * Each hint stands in for an empty value. The titles also serve as React keys, so they have to
 * differ.
 */
const rowsOf = ({ bankname, banknum, name, alicard }: WithdrawalTerms) => [
  { title: R.string("setting_bank"), value: bankname, hint: R.string("setting_eg_bank") },
  { title: R.string("setting_bank_num"), value: banknum, hint: R.string("setting_eg_bank_num") },
  { title: R.string("setting_bank_name"), value: name, hint: R.string("setting_eg_bank_name") },
  { title: R.string("setting_alipay_account"), value: alicard, hint: R.string("setting_eg_alipay_account") },
];

const Amount = observer(function Amount({ model, terms }: { model: CashBankModel; terms: WithdrawalTerms }) {
  // The balance comes in cents: 12345 gives 123.45 here.
  const most = terms.money / 100;
  // A whole sum gets one decimal, so 12300 cents show as "123.0", while 12350 show as 123.5. The
  // placeholder has two decimals in each case: "123.00" and "123.50".
  const all = Number.isInteger(most) ? most.toFixed(1) : most;
  // `model.cents` is undefined while the text is no valid sum, so `netPayoutOf` has to cope with
  // that. Reading it here makes both figures follow each keystroke.
  const { arrives, fee } = netPayoutOf(model.cents, terms);
  return (
    <section className={css.amount}>
      <h2>{R.string("setting_withdraw_cash")}</h2>
      <label>
        ￥
        <input
          inputMode="decimal"
          aria-label={R.string("setting_withdraw_cash")}
          placeholder={R.string("setting_input_withdraw_values", most.toFixed(2))}
          value={model.input}
          onChange={({ target }) => model.setText(target.value)}
        />
      </label>
      <p>
        <strong>{arrives}</strong>
        {fee}
      </p>
      <p>{R.string("setting_few_charm_to_charge", all, all)}</p>
    </section>
  );
});
