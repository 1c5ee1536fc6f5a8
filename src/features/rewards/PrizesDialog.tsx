import { observer } from "mobx-react-lite";
import { eventCenter } from "../../base/events";
import { getManager, hasManager } from "../../base/managers";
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

/** Whether a room is the page on top. Only a room can open the bag in place, on other pages the shop opens. */
const isInRoom = () => stack.page?.name === "/room";

function openBag(entry: Prizes) {
  entry.close();
  if (isInRoom()) eventCenter.emit("BagPannel.Open");
  else getManager("vip").show();
}

export const View = observer(function PrizesDialog({ model: entry }: { model: Prizes }) {
  const hasBag = isInRoom() || hasManager("vip", "show");
  return (
    <PrizeCard {...entry.args} onClose={() => entry.leave()}>
      <PrizeButton onTap={() => (hasBag ? openBag(entry) : entry.leave())}>
        {R.string(hasBag ? "reward_show_bag" : "confirm")}
      </PrizeButton>
    </PrizeCard>
  );
});
