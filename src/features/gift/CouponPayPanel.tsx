import { useState } from "react";
import { priceText } from "../../base/words/figures";
import { displayModalBottomSheet } from "../../kit/dialogs/overlay";
import { Coupon } from "../../kit/pay/Coupon";
import { PayMethodIcon } from "../../kit/pay/PayMethodIcon";
import { Picture } from "../../kit/pictures/Picture";
import css from "./CouponPayPanel.module.css";
import type { BagStock } from "./giftApi";
import { R } from "./R";

interface Bill extends Pick<BagStock, "off" | "onlyNew" | "isOpen"> {
  /** The price before the coupon. All sums in whole cents. */
  money: number;
  balance: number;
}

/** Shows what a coupon takes off, and lets the user choose how to pay the rest. Returns the chosen way. */
export const CouponPayPanel = {
  show: (bill: Bill) =>
    displayModalBottomSheet<string>({ builder: (close) => <Panel bill={bill} onPay={close} />, maxHeightRatio: 1 }),
};

function Panel({ bill: { money, off, balance, onlyNew, isOpen }, onPay }: { bill: Bill; onPay(way: string): void }) {
  const due = Math.max(0, money - off);
  const offersBalance = balance > 0 && (isOpen || !onlyNew);
  const isEnough = balance >= due;
  const [chosen, choose] = useState(offersBalance && isEnough ? "available" : "ali");
  const ways = [
    ...(offersBalance ? [{ way: "available", label: R.string("coupon_balance") + priceText(balance), isEnough }] : []),
    { way: "ali", label: R.string("pay_way_ali"), isEnough: true },
    { way: "wechat", label: R.string("pay_way_wechat"), isEnough: true },
  ];
  return (
    <section className={css.panel}>
      <h2 className={css.title}>{R.string("coupon_pay_way")}</h2>
      <div>
        {ways.map(({ way, label, isEnough }) => (
          <button
            key={way}
            type="button"
            aria-pressed={way === chosen}
            className={css.row}
            disabled={!isEnough}
            onClick={() => choose(way)}
          >
            <PayMethodIcon way={way} />
            {label}
            {way === chosen && <Picture src={R.imagePath("chosen.svg")} width={20} />}
          </button>
        ))}
      </div>
      <p className={css.row}>
        <span className={css.ticket}>
          <Coupon color="rose" />
        </span>
        {R.string("coupon_has_deducted")}
        <b>{priceText(off)}</b>
      </p>
      <button type="button" className={css.pay} onClick={() => onPay(chosen)}>
        {R.string("coupon_pay")}
        {priceText(due)}
      </button>
    </section>
  );
}
