/*
 * Draws the foot of the bag for the selected item: a bar for pieces, otherwise a text or a number
 * stepper followed by buttons. `giftBagActionsFor` decides which of these appear, while the model
 * holds the number and runs the tapped action. A button passes only its action, because the model
 * reads the item and the count itself when it starts.
 */
import { observer } from "mobx-react-lite";
import { QuantityStepper } from "../../../kit/bag/QuantityStepper";
import { PieceBagBar } from "../../../kit/piece/PieceBagBar";
import { OpenBoxTips } from "../OpenBoxTips";
import { R } from "../R";
import css from "./GiftBagFoot.module.css";
import type { GiftBagModel } from "./GiftBagModel";
import { type GiftBagAction, giftBagActionsFor } from "./giftBagActionsFor";

/** The use of the chosen item, and the buttons for it. */
export const GiftBagFoot = observer(function GiftBagFoot({ model }: { model: GiftBagModel }) {
  const { item, place } = model;
  // Nothing is selected any more when the tapped item has been used up and is gone from the
  // refreshed bag.
  if (!item) return null;
  // `giftBagActionsFor` has no entry for pieces and would give a row without buttons, so they are
  // handled before it.
  if (item.type === "piece") {
    const { room, offer, close } = place;
    return (
      <footer className={css.foot}>
        <PieceBagBar
          config={{ id: item.id }}
          globalPiece={offer.value?.pieces ?? {}}
          {...(room && { rid: room.rid })}
          onCombine={close}
        />
      </footer>
    );
  }
  const { text, note, isCounted, acts } = giftBagActionsFor(item);
  return (
    <footer className={css.foot}>
      {item.prize && <OpenBoxTips image={item.prize} />}
      <div className={css.row}>
        {isCounted ? (
          <span className={css.text}>
            <QuantityStepper count={model.count} most={model.maxCount} onChange={model.setCount} isNamed />
          </span>
        ) : (
          <p className={css.text}>
            {text}
            {note && <small>{note}</small>}
          </p>
        )}
        {acts.map((act) => (
          <Doing key={act} act={act} model={model} />
        ))}
      </div>
    </footer>
  );
});

/**
 * Only `open` uses the count: with 5 chosen it reads "5连开", beside `openOne`, which opens one box
 * whatever the stepper says.
 */
const labels: Record<GiftBagAction, (count: number) => string> = {
  give: () => R.string("give_something"),
  use: () => R.string("use_something"),
  wear: () => R.string("use_something"),
  takeOff: () => R.string("gift_discharge"),
  openOne: () => R.string("open_a_box"),
  open: (count) => count + R.string("in_succession"),
};

/**
 * The buttons share one `doing`, so while an action runs, each of them is marked busy.
 */
const Doing = observer(function Doing({ act, model: { doing, count } }: { act: GiftBagAction; model: GiftBagModel }) {
  return (
    <button type="button" className={css.act} data-act={act} aria-busy={doing.busy} onClick={() => doing.run(act)}>
      {labels[act](count)}
    </button>
  );
});
