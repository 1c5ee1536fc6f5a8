/*
 * Draws the sheet on which the user picks a guard level for a person and pays for it. `open` makes
 * the model, View waits for its offer, and Offer then draws the levels, the price and the button.
 * Taps go back to the model, which works out the voucher, the renewal and the payment.
 */
import { observer } from "mobx-react-lite";
import { Button } from "../../kit/controls/Button";
import { GuardAvatar } from "../../kit/guard/GuardAvatar";
import { GuardPrice } from "../../kit/guard/GuardPrice";
import { GuardVoucherBadge } from "../../kit/guard/GuardVoucherBadge";
import { QueryView } from "../../kit/loading/QueryView";
import type { Entry } from "../../toolkit/PageStack";
import type { GuardOffer } from "./guardApi";
import { R } from "./R";
import css from "./UserDefendBuy.module.css";
import { guardLevelChoices, UserGuardPurchaseModel } from "./UserGuardPurchaseModel";

export const open = (entry: Entry<{ uid: number }, boolean>) => new UserGuardPurchaseModel(entry);

export const View = observer(function UserDefendBuy({ model }: { model: UserGuardPurchaseModel }) {
  return (
    <section className={css.sheet}>
      <QueryView of={model.offer}>{(offer) => <Offer offer={offer} model={model} />}</QueryView>
    </section>
  );
});

/**
 * Levels count from 1 and the array from 0, so level 2 reads index 1. A level without a name gives
 * an empty text.
 */
const nameOf = (level: number) => R.array("guard_names")[level - 1] ?? "";

/**
 * An observer of its own, because it reads the chosen level in its own render, which View's
 * observer does not track.
 */
const Offer = observer(function Offer({ offer, model }: { offer: GuardOffer; model: UserGuardPurchaseModel }) {
  // `choose` works apart from the model since autoBind binds it. `chosen` is one of the objects in
  // guardLevelChoices itself, so === finds the selected tab.
  const { chosen, held, isRenewal, buy, choose } = model;
  return (
    <>
      <h2>{R.string("guard_become", offer.name, nameOf(chosen.level))}</h2>
      <div className={css.levels} role="tablist">
        {guardLevelChoices.map((one) => (
          <button key={one.level} type="button" role="tab" aria-selected={one === chosen} onClick={() => choose(one)}>
            <span>
              <GuardAvatar level={one.level} icon={offer.icon} size={64} />
              <GuardVoucherBadge held={offer.held.get(one.level)} />
            </span>
            {nameOf(one.level)}
          </button>
        ))}
      </div>
      <GuardPrice price={chosen.price} held={held} period={R.string("guard_period")} />
      <Button size="large" busy={buy.busy} onTap={buy.run}>
        {isRenewal ? R.string("guard_renew", nameOf(chosen.level)) : R.string("guard_open")}
      </Button>
    </>
  );
});
