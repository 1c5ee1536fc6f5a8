import { observer } from "mobx-react-lite";
import { Util } from "../../base/System";
import { ErrorData } from "../../kit/ErrorData";
import { GiftBar } from "./GiftBar";
import css from "./GiftPage.module.css";
import type { GiftSheetModel } from "./GiftSheetModel";
import { countText, GoodsCell } from "./GoodsCell";
import grid from "./GoodsGrid.module.css";
import type { Gift } from "./giftApi";
import { R } from "./R";
import { ReceiverStrip } from "./ReceiverStrip";

export const GiftPage = observer(function GiftPage({ model }: { model: GiftSheetModel }) {
  const { offer, receivers } = model;
  const gifts = offer.value?.gifts ?? [];
  return (
    <div className={css.page}>
      {!receivers.target && <ReceiverStrip receivers={receivers} />}
      {gifts.length ? (
        <ul className={grid.grid}>
          {gifts.map((gift) => (
            <GiftCell key={gift.id} gift={gift} model={model} />
          ))}
        </ul>
      ) : (
        <ErrorData message={R.string("no_gifts")} onTap={offer.reload} empty />
      )}
      <GiftBar model={model} />
    </div>
  );
});

const GiftCell = observer(function GiftCell({ gift, model }: { gift: Gift; model: GiftSheetModel }) {
  const { id, name, price, isNaming, title, stock } = gift;
  const isChosen = gift === model.gift;
  const full = `${price / 100}${Util.coin}`;
  return (
    <GoodsCell
      image={`static/gift/${id}.png`}
      name={name}
      isNaming={isNaming}
      badge={stock ? countText(stock.count) : R.array("gift_title_array")[title - 1]}
      isChosen={isChosen}
      onTap={() => model.choose(id)}
    >
      {isChosen && stock ? (
        <>
          0.00{Util.coin}
          <s>{full}</s>
        </>
      ) : (
        full
      )}
    </GoodsCell>
  );
});
