import { observer } from "mobx-react-lite";
import { Util } from "../../base/phone/Util";
import { countText, GoodsCell } from "../../kit/bag/GoodsCell";
import grid from "../../kit/bag/GoodsGrid.module.css";
import { ErrorData } from "../../kit/loading/ErrorData";
import { Coupon } from "../../kit/pay/Coupon";
import { GiftBar } from "./GiftBar";
import css from "./GiftPage.module.css";
import type { GiftSheetModel } from "./GiftSheetModel";
import type { GivingModel } from "./GivingModel";
import type { BagStock, Gift } from "./giftApi";
import { OpenBoxTips } from "./OpenBoxTips";
import { R } from "./R";
import { ReceiverStrip } from "./ReceiverStrip";

export const GiftPage = observer(function GiftPage({ sheet }: { sheet: GiftSheetModel }) {
  const { giving, place } = sheet;
  const { offer, scene } = place;
  const gifts = offer.value?.gifts ?? [];
  return (
    <div className={css.page}>
      {scene === "room" && !giving.receivers.target && <ReceiverStrip receivers={giving.receivers} />}
      {gifts.length ? (
        <ul className={`${grid.grid} ${css.gifts}`}>
          {gifts.map((gift) => (
            <GiftCell key={gift.id} gift={gift} model={giving} />
          ))}
        </ul>
      ) : (
        <ErrorData message={R.string("no_gifts")} onTap={offer.refresh} empty />
      )}
      <footer className={css.foot}>
        {giving.prize && <OpenBoxTips image={giving.prize} />}
        <GiftBar model={giving} balance={offer.value?.balance ?? 0} />
      </footer>
    </div>
  );
});

const GiftCell = observer(function GiftCell({ gift, model }: { gift: Gift; model: GivingModel }) {
  const { id, name, price, isNaming, title, stock } = gift;
  const isChosen = gift === model.gift;
  const used = isChosen ? model.stock : undefined;
  const unit = model.isBox(gift) ? R.string("gift_coin") : Util.coin;
  const full = `${price / 100}${unit}`;
  const badge = stock ? countText(stock.count) : R.array("gift_title_array")[title - 1];
  return (
    <GoodsCell
      image={`static/gift/${id}.png`}
      name={name}
      isNaming={isNaming}
      badge={badge && stock?.type === "coupon" ? <Coupon>{badge}</Coupon> : badge}
      isChosen={isChosen}
      onTap={() => model.choose(id)}
    >
      {used ? (
        <>
          {reduced(price, used) + unit}
          <s>{full}</s>
        </>
      ) : (
        full
      )}
    </GoodsCell>
  );
});

/** The price of one gift, less what the bag pays. */
function reduced(price: number, { type, off }: BagStock): string {
  const coins = type === "coupon" ? Math.max(0, price - off) / 100 : 0;
  if (coins < 1) return coins.toFixed(2);
  return Number.isInteger(coins) ? coins.toFixed(1) : `${coins}`;
}
