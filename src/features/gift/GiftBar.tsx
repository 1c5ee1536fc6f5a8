import { observer } from "mobx-react-lite";
import { Util } from "../../base/phone/Util";
import { NumText } from "../../kit/marks/NumText";
import { Picture } from "../../kit/pictures/Picture";
import css from "./GiftPage.module.css";
import type { GivingModel } from "./GivingModel";
import { R } from "./R";

/** The user's balance, the number of gifts, and the button that gives them. `balance` in whole cents. */
export const GiftBar = observer(function GiftBar({ model, balance }: { model: GivingModel; balance: number }) {
  const { count, due, send, refusal } = model;
  return (
    <div className={css.bar}>
      <Picture src={R.imagePath("money.svg")} width={18} />
      <span className={css.balance}>
        <NumText>{(balance / 100).toFixed(2)}</NumText>
      </span>
      <button type="button" className={css.recharge} data-small onClick={model.recharge}>
        {R.string("gift_recharge")}
        <Picture src={R.imagePath("ic_next.svg")} width={18} color="brand-word" />
      </button>
      <span className={css.giving}>
        <button type="button" className={css.count} data-small onClick={model.chooseCount}>
          x{count}
          <Picture src={R.imagePath("ic_next.svg")} width={14} color="brand-word" />
        </button>
        <button
          type="button"
          className={css.send}
          data-small
          aria-busy={send.busy}
          aria-disabled={refusal !== undefined}
          onClick={send.run}
        >
          {R.string("give_something")}
          {due > 0 && <NumText>{` ${due / 100}${Util.coin}`}</NumText>}
        </button>
      </span>
    </div>
  );
});
