import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ErrorData } from "../../kit/ErrorData";
import css from "./BagPage.module.css";
import type { GiftSheetModel } from "./GiftSheetModel";
import { countText, GoodsCell } from "./GoodsCell";
import grid from "./GoodsGrid.module.css";
import { R } from "./R";

/** What the user has, and what it is good for. */
export const BagPage = observer(function BagPage({ model: { offer } }: { model: GiftSheetModel }) {
  const bag = offer.value?.bag ?? [];
  const [id, setId] = useState("");
  const chosen = bag.find((item) => item.id === id) ?? bag[0];
  if (!chosen) return <ErrorData message={R.string("empty_bag")} onTap={offer.reload} empty />;
  return (
    <div className={css.page}>
      <ul className={grid.grid}>
        {bag.map((item) => (
          <GoodsCell
            key={item.id}
            image={item.image}
            name={item.name}
            badge={countText(item.count)}
            isChosen={item === chosen}
            onTap={() => setId(item.id)}
          >
            {item.price / 100}
            {R.string("gift_coin")}
          </GoodsCell>
        ))}
      </ul>
      <footer className={css.use}>
        {R.string("reward_give")}
        {chosen.name}
        {R.string("derect_use")}
      </footer>
    </div>
  );
});
