/*
 * Draws the payment page of one order: whom it is for, what it costs and the ways to pay. The
 * state lives in the `OrderPaymentModel` that `open` creates. The view reads the order, the chosen
 * way and the balance from it, and passes taps back through `choose` and `pay.run`. The model, not
 * the view, closes the page.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { imageUrl } from "../../../base/media/imageUrl";
import { priceText } from "../../../base/words/figures";
import { QueryView } from "../../../kit/loading/QueryView";
import { NumText } from "../../../kit/marks/NumText";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { PayMethodIcon } from "../../../kit/pay/PayMethodIcon";
import { PersonRow } from "../../../kit/people/PersonRow";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { formatCoins } from "../parts/inText";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import type { PayOrderArgs } from "../register";
import css from "./FirstPayScreen.module.css";
import { OrderPaymentModel, payWays } from "./OrderPaymentModel";

/**
 * The boolean is the page's result: true if the order is paid or nothing was left to pay.
 */
export const open = (entry: Entry<PayOrderArgs, boolean>) => new OrderPaymentModel(entry);

/**
 * A way added to `payWays` needs a name here too, because each button looks up its label by its
 * way.
 */
const names = { available: "order_account_balance", ali: "order_pay_way_ali", wechat: "order_pay_way_wechat" } as const;

export const View = observer(function FirstPayScreen({ model }: { model: OrderPaymentModel }) {
  // Reading these fields inside the observer makes the page draw again when the way or the balance
  // changes. `choose` can be passed on without the model because the model binds its methods.
  const { order, way, choose, pay, balance, isShort, bill } = model;
  // False while the balance is unknown, and then nothing is drawn beside its name. With 2000 cents
  // for an order of 3000 it ends with the hint to recharge, and a tap on the pay button with this
  // way chosen opens the recharge screen instead of paying.
  const inBalance = balance !== undefined && `${priceText(balance)} ${isShort ? R.string("common_to_recharge") : ""}`;
  const { money } = order.value ?? {};
  // Compared with undefined, because a sum of 0 needs the button as well: its tap closes the page
  // with true. Until the order is there, no button is shown and nothing can be paid.
  const button = money !== undefined && (
    <BottomButton busy={pay.busy} onTap={pay.run}>
      {R.string("order_pay") + formatCoins(money)}
    </BottomButton>
  );
  // The person's name and icon come from `bill`, the arguments of the page, but the uid comes from
  // the loaded order. A type without a name is left out together with its brackets.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_pay")} />} bottomNavigationBar={button}>
      <QueryView of={order}>
        {({ companion: uid, skill, type, money, price, num }) => (
          <>
            <PersonRow
              who={{ ...bill, uid }}
              line={
                <>
                  <span className={css.skill}>
                    <CachedNetworkImage imageUrl={imageUrl(skill.icon, "!cover375")} width={16} />
                  </span>
                  {skill.name}
                  {serviceTypeName(type) && `[${serviceTypeName(type)}]`}
                </>
              }
              end={
                <span className={css.price}>
                  <b>
                    <NumText>{formatCoins(money)}</NumText>
                  </b>
                  <NumText>
                    {formatCoins(price)} x {num}
                  </NumText>
                </span>
              }
              onTap={() => getManager("personaldata").openImageScreen(uid)}
            />
            <div className={rows.line} />
            <h2 className={css.title}>{R.string("order_pay_way")}</h2>
            <div>
              {payWays.map((each) => (
                <button key={each} type="button" aria-pressed={each === way} className={rows.row} onClick={() => choose(each)}>
                  <PayMethodIcon way={each} />
                  {R.string(names[each])}
                  <span className={rows.value}>{each === "available" && inBalance}</span>
                  {each === way && <Picture src={R.imagePath("cz_selected_blue.png")} width={20} />}
                </button>
              ))}
            </div>
          </>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});
