/*
 * Lists the gifts that fit the chosen service as a row of options, each with its picture, name and
 * price. A tap stores the id in the model, which then marks the new choice.
 */
import { observer } from "mobx-react-lite";
import { giftPictureUrl } from "../../../kit/gift/giftPictureUrl";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Coins } from "../parts/Coins";
import css from "./GiftStrip.module.css";
import type { OrderFormModel } from "./OrderFormModel";

/**
 * Compares with `gift`, not with the tapped id, so the first fitting gift is marked before any
 * tap.
 */
export const GiftStrip = observer(function GiftStrip({ model: { gifts, gift, chooseGift } }: { model: OrderFormModel }) {
  return (
    <div className={css.strip} role="listbox">
      {gifts.map(({ id, name, price }) => (
        <button key={id} type="button" role="option" aria-selected={id === gift?.id} onClick={() => chooseGift(id)}>
          <CachedNetworkImage imageUrl={giftPictureUrl(id)} width={44} />
          <b>{name}</b>
          <small>
            <Coins>{price}</Coins>
          </small>
        </button>
      ))}
    </div>
  );
});
