/*
 * Shows the user's money in two cards: what can be spent above, and the income that can be
 * withdrawn below. `open` makes the model for a page entry, and `View` redraws when a sum that it
 * has read from the model changes. Taps run the model's actions, except for the one in the bar,
 * which pushes the statement page.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { platform } from "../../../base/phone/platform";
import { NumText } from "../../../kit/marks/NumText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import { BalanceModel } from "./BalanceModel";
import css from "./BalanceScreen.module.css";

export const open = (entry: Entry) => new BalanceModel(entry);

export const View = observer(function BalanceScreen({ model }: { model: BalanceModel }) {
  // The default replaces only undefined, so an unknown sum for orders counts as 0 and its row
  // stays hidden. The other sums stay undefined until they are known, which `Sum` needs to tell
  // them from a real 0.
  const { forOrders = 0, general, cash, charm, recharge, withdraw } = model;
  const openStatement = () => stack.push("/statement", {});
  const bar = (
    <BaseAppBar
      title={R.string("balance_screen_title")}
      actionTitle={R.string("balance_screen_action")}
      onPressed={openStatement}
    />
  );
  // The general balance is named as good for all uses only while the row for orders stands above
  // it. The charm income goes by "cash_b" in a withdrawal, and the other one by "cash".
  return (
    <OverflowScaffold appBar={bar}>
      <section className={css.card} data-spends>
        {forOrders > 0 && <Sum of={forOrders} title={R.string("balance_orders_only")} />}
        <Sum of={general} title={R.string(forOrders > 0 ? "balance_all_uses" : "balance_general")}>
          <button type="button" className={css.recharge} onClick={() => recharge.run()}>
            {R.string("balance_recharge")}
          </button>
        </Sum>
      </section>
      <section className={css.card}>
        <Sum of={cash} title={R.string("setting_amount_of_income")}>
          <Withdraw title={R.string("setting_amount_of_income")} onTap={() => withdraw.run("cash")} />
        </Sum>
        <Sum of={charm} title={R.string("setting_charm_of_income")} inCharm>
          <Withdraw title={R.string("setting_charm_of_income")} onTap={() => withdraw.run("cash_b")} />
        </Sum>
      </section>
    </OverflowScaffold>
  );
});

/** Android only: the app offers no withdrawals on iPhones. */
const Withdraw = ({ title, onTap }: { title: string; onTap(): void }) =>
  platform === "android" && (
    <button type="button" className={css.withdraw} aria-label={R.string("balance_withdraw", title)} onClick={onTap}>
      <Picture src={R.imagePath("go.svg")} width={20} />
    </button>
  );

interface SumProps {
  of: number | undefined;
  title: string;
  inCharm?: boolean;
  /** A button beside the sum. */
  children?: ReactNode;
}

/**
 * Takes hundredths: 1250 is shown as 12.50, debts of 500 arrive as -500 and give -5.00, and 0
 * gives 0.00. Only undefined becomes a dash.
 */
const Sum = ({ of, title, inCharm, children }: SumProps) => (
  <div className={css.sum}>
    <Picture src={R.imagePath(inCharm ? "ic_charm.svg" : "ic_money.png")} width={28} />
    <div className={css.text}>
      <strong>
        <NumText>{of === undefined ? "—" : (of / 100).toFixed(2)}</NumText>
      </strong>
      <span>{title}</span>
    </div>
    {children}
  </div>
);
