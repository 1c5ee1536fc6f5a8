/*
 * Draws one suggestion above a chat, with a button that closes it. The kind of suggestion selects
 * the content from a table, and each content takes what it needs from the shared model. Closing
 * stores the time in the phone's settings, and from those the model works out which suggestion
 * comes next, if any. Following somebody, or a successful purchase in the `guard` dialog, closes
 * the suggestion in the same way.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { getManager } from "../../base/managers";
import { imageUrl } from "../../base/media/imageUrl";
import { Util } from "../../base/phone/Util";
import { Button } from "../../kit/controls/Button";
import { giftPictureUrl } from "../../kit/gift/giftPictureUrl";
import { NumText } from "../../kit/marks/NumText";
import { CachedNetworkImage } from "../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../kit/pictures/Picture";
import { GiftCount } from "./GiftCount";
import { R } from "./R";
import css from "./SuggestionBar.module.css";
import type { SuggestionsModel } from "./SuggestionsModel";
import type { SuggestionKind } from "./suggestionFor";

/** A suggestion that can be closed. */
export const SuggestionBar = observer(function SuggestionBar({
  model,
  offer,
}: {
  model: SuggestionsModel;
  offer: SuggestionKind;
}) {
  // The table stands further down in the module, which works because it is read when the component
  // draws, after the module has loaded.
  const Content = contents[offer];
  return (
    <div className={css.offer}>
      <Content model={model} />
      <button type="button" className={css.close} aria-label={R.string("not_interested")} onClick={() => model.close(offer)}>
        <Picture src={R.imagePath("chat_close.svg")} width={16} />
      </button>
    </div>
  );
});

interface Props {
  model: SuggestionsModel;
}

/**
 * The `Record` type demands a content for each kind. Each one is an observer of its own, so a
 * change of `follow.busy`, for example, redraws that content without the frame around it.
 */
const contents: Record<SuggestionKind, (props: Props) => ReactNode> = {
  Friend: observer(({ model: { follow } }: Props) => (
    <>
      <p>{R.string("follow_me_to_be_my_friend")}</p>
      <Button busy={follow.busy} onTap={follow.run}>
        {R.string("chat_follow")}
      </Button>
    </>
  )),

  Order: observer(({ model: { peer } }: Props) => {
    // The peer's skill is optional, so this check is needed before its fields are read.
    if (!peer.skill) return null;
    // The price is divided by 100 and cut, not rounded: 1990 shows as 19. A price of 0 shows no
    // amount.
    const { cid, name, icon, price } = peer.skill;
    return (
      <>
        <span className={css.skill}>
          <CachedNetworkImage imageUrl={imageUrl(icon, "!cover375")} width={36} />
        </span>
        <p>
          {name}
          {price > 0 && (
            <b>
              <NumText>{Math.trunc(price / 100)}</NumText>
              {Util.coin}
            </b>
          )}
        </p>
        <Button onTap={() => getManager("order").openOrderScreen({ uid: peer.uid, cid })}>{R.string("chat_invite")}</Button>
      </>
    );
  }),

  Gift: observer(({ model: { stock, peer } }: Props) => {
    // Reading `stock` starts its load, so nothing is asked for until this content is drawn.
    // Without an answer, or with a count of 0, `count` is falsy and the badge stays away. 999
    // shows as it is, and 1000 becomes "999+".
    const count = stock && stock.count > 0 && (stock.count > 999 ? "999+" : stock.count);
    return (
      <>
        <p>{R.string("send_a_gift_to_me")}</p>
        <button
          type="button"
          className={css.gift}
          aria-label={R.string("send_a_gift_to_me")}
          onClick={() => getManager("gift").showPrivateGiftPanel({ uid: peer.uid })}
        >
          <CachedNetworkImage imageUrl={giftPictureUrl(5)} width={27} />
          {count && <GiftCount isCoupon={stock.isCoupon}>{count}</GiftCount>}
        </button>
      </>
    );
  }),

  Defend: observer(({ model: { guard } }: Props) => (
    <>
      <p>{R.string("defend_me_to_be_my_cp")}</p>
      <span className={css.sweet}>
        <Button onTap={guard}>
          <Picture src={R.imagePath("chat_icon_love.svg")} width={16} />
          {R.string("chat_sweet_defend")}
        </Button>
      </span>
    </>
  )),
};
