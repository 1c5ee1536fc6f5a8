/*
 * Draws the dialog that lists won gifts on a card, with a button that leads to the user's bag. Its
 * model is the stack entry itself: `open` sets it up and returns it, and the view reads from it.
 */
import { observer } from "mobx-react-lite";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import type { Gifts } from "../../kit/prize/Gifts";
import { PrizeButton, PrizeCard } from "../../kit/prize/PrizeCard";
import type { Entry } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { R } from "./R";

type Prizes = Entry<{ title: string; note?: string; gifts: Gifts[] }>;

export function open(entry: Prizes) {
  entry.dismissible = false;
  entry.ground = "none";
  return entry;
}

/** Opens the bag in place if a room is the page on top, or else in the shop. */
function openBag(entry: Prizes) {
  entry.close();
  if (stack.page?.name === "/room") eventCenter.emit("BagPannel.Open");
  else getManager("vip").show();
}

/**
 * The args are spread into the card, so a new arg of the screen becomes a prop of the card too.
 */
export const View = observer(function PrizesDialog({ model: entry }: { model: Prizes }) {
  return (
    <PrizeCard {...entry.args} onClose={() => entry.leave()}>
      <PrizeButton onTap={() => openBag(entry)}>{R.string("reward_show_bag")}</PrizeButton>
    </PrizeCard>
  );
});
