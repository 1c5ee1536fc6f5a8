import { getManager, type Purchase } from "../../base/managers";
import { DataRepository } from "../../base/session/DataRepository";
import { priceText } from "../../base/words/figures";
import { RadioBottomSheet } from "../../kit/dialogs/RadioBottomSheet";
import { amountDue } from "../../kit/pay/amountDue";
import { PayMethodIcon } from "../../kit/pay/PayMethodIcon";
import { abortIfLeft } from "../../toolkit/abortIfLeft";
import css from "./choosePayWay.module.css";
import { R } from "./R";

const payApps = () => [
  { key: "ali", label: R.string("alipay") },
  { key: "wechat", label: R.string("string_wechat") },
];

/** Lets the user choose how to pay. Returns the key of the choice. */
export async function choosePayWay(purchase: Purchase): Promise<string | undefined> {
  const due = amountDue(purchase);
  const ways = purchase.outside ? payApps() : await abortIfLeft(DataRepository.getTypes(purchase.accountType, due));
  const render = ({ key, label }: (typeof ways)[number]) => (
    <span className={css.way}>
      <PayMethodIcon way={key} />
      {label}
    </span>
  );
  // no sum if the coupon should have covered it: only the service knows what is left without the coupon
  const title = R.string("pay_choose") + (due > 0 ? ` ${priceText(due)}` : "");
  const key = (await RadioBottomSheet.show(ways, { title, render }))?.key;
  if (key !== "recharge") return key;
  return (await getManager("settings").openRechargeScreen()) ? choosePayWay(purchase) : undefined;
}
