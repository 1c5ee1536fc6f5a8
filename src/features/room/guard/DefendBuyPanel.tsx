/*
 * Draws the sheet on which a user buys or renews a guard of a room's host. `open` sets how the
 * sheet looks and makes the model, and `View` draws that model. A tap on a tab goes to the model's
 * `choose`, the button runs its `buy` action, and the observer draws again when a value that it
 * read has changed.
 */
import { observer } from "mobx-react-lite";
import { Util } from "../../../base/phone/Util";
import { Button } from "../../../kit/controls/Button";
import { GuardPrice } from "../../../kit/guard/GuardPrice";
import { GuardVoucherBadge } from "../../../kit/guard/GuardVoucherBadge";
import { Picture } from "../../../kit/pictures/Picture";
import type { Entry } from "../../../toolkit/PageStack";
import { DefendBuyModel, guardTypes } from "./DefendBuyModel";
import css from "./DefendBuyPanel.module.css";
import { R } from "./R";
import type { GuardPurchaseArgs } from "./register";

export function open(entry: Entry<GuardPurchaseArgs, boolean>) {
  entry.ground = "night";
  entry.veil = false;
  return new DefendBuyModel(entry);
}

/**
 * Types count from 1 and both lists from 0, so type 3 takes index 2: "defend_3.png" and "青铜". A
 * type outside the list gets an empty name, and further down the third medal.
 */
const medals = ["defend_1.png", "defend_2.png", "defend_3.png"] as const;
const nameOf = (type: number) => R.array("room_guards")[type - 1] ?? "";

export const View = observer(function DefendBuyPanel({ model }: { model: DefendBuyModel }) {
  // Reading the values here, during the render, is what makes the observer follow them. `choose`
  // and `heldFor` are later called without `model.` in front, so they must not rely on that for
  // their `this`.
  const { type: chosen, price, held, isRenewal, host, buy, heldFor, choose } = model;
  return (
    <section className={css.panel}>
      <h2>{R.string("room_open_some_protect", `${host.room.config?.name ?? ""}.${host.name}`)}</h2>
      <div className={css.types} role="tablist">
        {guardTypes.map(({ type }) => (
          <button key={type} type="button" role="tab" aria-selected={type === chosen} onClick={() => choose(type)}>
            {nameOf(type)}
            <GuardVoucherBadge held={heldFor(type)} />
          </button>
        ))}
      </div>
      <h3>{R.string("room_protect_rights", nameOf(chosen))}</h3>
      <ul className={css.rights}>
        <li>
          <Picture src={R.imagePath("defend_tool.png")} width={36} />
          {R.string("room_protect_someone", nameOf(chosen))}
        </li>
        <li>
          <Picture src={R.imagePath(medals[chosen - 1] ?? medals[2])} width={36} />
          {R.string("room_protect_medal")}
        </li>
      </ul>
      <GuardPrice price={price} held={held} period={Util.isVerify ? "" : R.string("room_protect_period")} />
      <Button size="large" busy={buy.busy} onTap={buy.run}>
        {R.string(isRenewal ? "room_renewal_protect" : "room_open_now")}
      </Button>
    </section>
  );
});
