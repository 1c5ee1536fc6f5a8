/*
 * Turns a gift message into a sentence for the screen reader if the user is among the receivers.
 */
import { toInt, toList, toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { announceToScreenReader } from "../../../toolkit/screenReaderText";
import type { RoomMessage } from "../session/RoomMessage";
import { R } from "./R";

/** Announces a gift to its receiver, for screen readers. Others only see its message. */
export function announceGift({ type, extra }: RoomMessage) {
  // The uids may come as text, such as "5", so each is converted before it is compared.
  const isHis = type === "package" && toList(extra.uids).some((uid) => toInt(uid) === Session.uid);
  if (!isHis || !extra.gift) return;
  const { name, _num } = toObject(extra.gift);
  // The receiver's own number comes first, then the gift's `_num`, then 1.
  const count = toInt(toObject(extra.giftNumMap)[Session.uid], toInt(_num, 1));
  announceToScreenReader(R.string("room_gift_for_you", toText(extra.from), toText(name), count), { isHis });
}
