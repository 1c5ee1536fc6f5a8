/*
 * Opens the gift queue of a room and draws a view for each flight in it; `View` takes the model
 * that `open` returns.
 */
import { observer } from "mobx-react-lite";
import { getManager } from "../../../base/managers";
import { loadLottie } from "../../../kit/gift/GiftPlayer";
import { sleep } from "../../../toolkit/timers";
import type { ChatRoomData } from "../session/ChatRoomData";
import { FlyingGifts } from "./FlyingGifts";
import { FlyingGiftView } from "./FlyingGiftView";

export function open(room: ChatRoomData, life: AbortSignal) {
  // Nobody waits for this, so gifts can arrive and fly before it is done.
  sleep(2000, life)
    .then(() => Promise.all([loadLottie(), getManager("gift").prepare()]))
    .catch(() => {}); // only preloads: the first gift and the first tap try again
  return new FlyingGifts(room, life);
}

export const View = observer(function GiftLayer({ model: { flying, room } }: { model: FlyingGifts }) {
  // The uuid is the key because two gifts with the same id can fly at once.
  return flying.map((flight) => <FlyingGiftView key={flight.gift.uuid} flight={flight} room={room} />);
});
