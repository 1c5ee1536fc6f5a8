/*
 * Draws the order form and passes each tap on to its model. `open` creates the model, which loads
 * the offer; `View` waits for that offer and then shows the person, the rows to choose from and
 * the price. The price part is either `GiftPrice` or `UnitPrice`, depending on how the order is
 * paid. The components keep no state of their own: pickers get the model, and observers draw again
 * when it changes.
 */
import { observer } from "mobx-react-lite";
import { truncateText } from "../../../../wire/truncateText";
import { formatOrderTime } from "../../../base/words/times";
import { ErrorData } from "../../../kit/loading/ErrorData";
import { QueryView } from "../../../kit/loading/QueryView";
import { serviceTypeName } from "../../../kit/orders/serviceTypeName";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import { type Entry, preloadScreen } from "../../../toolkit/PageStack";
import { ChoiceRow } from "../parts/ChoiceRow";
import { Coins } from "../parts/Coins";
import { formatOrderCount, placeName } from "../parts/inText";
import { PersonCard } from "../parts/PersonCard";
import rows from "../parts/rows.module.css";
import { R } from "../R";
import type { OrderFormArgs } from "../register";
import { GiftStrip } from "./GiftStrip";
import { OrderFormModel } from "./OrderFormModel";
import css from "./OrderScreen.module.css";
import { editOrderRemark, pickGiftNum, pickNum, pickPlace, pickServiceType, pickSkill, pickTime } from "./pickers";
import { UnitPrice } from "./UnitPrice";

/**
 * Creating the model already starts loading the offer, and the life of the entry ends that
 * request.
 */
export function open(entry: Entry<OrderFormArgs>) {
  preloadScreen("/userChat"); // preloaded, because it opens as soon as the order is paid
  return new OrderFormModel(entry);
}

/** The form for an order with a companion, or for one that he gets as a present. */
export const View = observer(function OrderScreen({ model }: { model: OrderFormModel }) {
  const { offer, choice, submit, isGiven, isPaidInGifts } = model;
  // There is no button until a service is chosen, because a form sent without one would carry
  // category 0. While submit runs, the button is shown as busy.
  const button = choice && (
    <BottomButton busy={submit.busy} onTap={submit.run}>
      {R.string(isGiven ? "give_order" : "order_immediately")}
    </BottomButton>
  );
  // A loaded offer may still leave `choice` undefined, if no skill can be ordered. The user then
  // gets a message and can load again, in place of an empty form.
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("order_invite")} />} bottomNavigationBar={button}>
      <QueryView of={offer}>
        {({ icon, name }) =>
          choice ? (
            <>
              <PersonCard icon={icon} name={name} />
              <Choices model={model} />
              <div className={rows.line} />
              {isPaidInGifts ? <GiftPrice model={model} /> : <UnitPrice model={model} />}
              <p className={rows.notice}>{R.string("order_unfinished_moneyback")}</p>
            </>
          ) : (
            <ErrorData message={R.string("temporarily_closed_please_ensure")} onTap={offer.reload} />
          )
        }
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * The rows that both kinds of payment share. A present has no row for the date, although a start
 * is still sent with it. The address row stays in the page for every service and is inert unless
 * the type is "offline", so it can't be tapped or focused while closed. The remark is shortened
 * for display only; the model keeps the whole text.
 */
const Choices = observer(function Choices({ model }: { model: OrderFormModel }) {
  // `begin` is for display and may lag by some seconds. Don't send it; the model takes the start
  // from `beginAt`.
  const { choice, begin, num, place, text, isGiven } = model;
  return (
    <>
      <ChoiceRow title={R.string("order_category")} onTap={() => pickSkill(model)}>
        {choice?.skill.name}
      </ChoiceRow>
      <ChoiceRow title={R.string("order_form")} onTap={() => pickServiceType(model)}>
        {serviceTypeName(choice?.way.type)}
      </ChoiceRow>
      {!isGiven && (
        <ChoiceRow title={R.string("order_date")} onTap={() => pickTime(model)}>
          {formatOrderTime(begin)}
        </ChoiceRow>
      )}
      <ChoiceRow title={R.string("order_receiving")} onTap={() => pickNum(model)}>
        {formatOrderCount(num, choice?.way.unit)}
      </ChoiceRow>
      <div className={css.place} data-open={choice?.way.type === "offline"} inert={choice?.way.type !== "offline"}>
        <ChoiceRow title={R.string("order_address")} onTap={() => pickPlace(model)}>
          {place ? placeName(place) : R.string("select_order_address")}
        </ChoiceRow>
      </div>
      <ChoiceRow title={R.string("order_remark")} onTap={() => editOrderRemark(model)}>
        {truncateText(text, 12, "...") || R.string("show_your_require")}
      </ChoiceRow>
    </>
  );
});

/**
 * The price of an order that is paid in gifts. Without a fitting gift the balance and the strip
 * are left out and the total is 0; submit then asks for a gift and sends nothing. The balance row
 * opens the balance screen, and the offer is loaded again afterwards to show what was bought.
 */
const GiftPrice = observer(function GiftPrice({ model }: { model: OrderFormModel }) {
  const { offer, gifts, num, total, openBalance } = model;
  // From cents to coins. Whole numbers get one decimal: 3300 shows as 33.0, and 3350 as 33.5.
  const balance = (offer.value?.balance ?? 0) / 100;
  return (
    <>
      {gifts.length > 0 && (
        <>
          <ChoiceRow title={R.string("order_send_gift")} onTap={openBalance}>
            <span className={css.balance}>
              <Coins>{Number.isInteger(balance) ? balance.toFixed(1) : balance}</Coins>
            </span>
          </ChoiceRow>
          <GiftStrip model={model} />
        </>
      )}
      <ChoiceRow title={R.string("order_ssend_num")} onTap={() => pickGiftNum(model)}>
        {num}
      </ChoiceRow>
      <p className={rows.row}>
        {R.string("order_total")}
        <span className={rows.value}>
          <span className={rows.total}>
            <Coins>{total / 100}</Coins>
          </span>
        </span>
      </p>
    </>
  );
});
