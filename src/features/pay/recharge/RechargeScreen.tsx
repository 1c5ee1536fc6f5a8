/*
 * Shows the coin packs as buttons, with a button below that pays for the chosen one. `open` makes
 * the model for the page entry, and `View` draws from it. A tap on a pack changes the model's
 * index, which redraws both the pressed state and the price.
 */
import { observer } from "mobx-react-lite";
import { Loading } from "../../../kit/loading/Loading";
import { NumText } from "../../../kit/marks/NumText";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { coinsOf } from "./coinPacks";
import { RechargeModel } from "./RechargeModel";
import css from "./RechargeScreen.module.css";

export const open = (entry: Entry<object, boolean>) => new RechargeModel(entry);

export const View = observer(function RechargeScreen({ model }: { model: RechargeModel }) {
  // `real` is in hundredths, and the button shows whole yuan: 5000 reads 50, while 1250 would be
  // cut to 12.
  const { isReady, chosen, submit } = model;
  const foot = (
    <BottomButton busy={submit.busy} onTap={submit.run}>
      {R.string("recharge_pay", Math.floor(chosen.real / 100))}
    </BottomButton>
  );
  // Nothing can be chosen or paid until the query has answered, because the list of packs may
  // still change.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("recharge_title")} />} bottomNavigationBar={isReady && foot}>
      {isReady ? <Amounts model={model} /> : <Loading />}
    </OverflowScaffold>
  );
});

/**
 * `chosen` is taken from `amounts` itself, so comparing the objects marks the pressed button.
 */
const Amounts = observer(function Amounts({ model: { amounts, chosen, choose } }: { model: RechargeModel }) {
  return (
    <section className={css.amounts}>
      <h2>{R.string("recharge_choose")}</h2>
      {amounts.map((amount) => (
        <button key={amount.money} type="button" aria-pressed={amount === chosen} onClick={() => choose(amount)}>
          <Picture src={R.imagePath("ic_money.png")} width={21} />
          <NumText>{coinsOf(amount)}</NumText>
        </button>
      ))}
    </section>
  );
});
