/*
 * Announces a gift in the room's chat, adds it to the receiver's wall and, where the room counts
 * gifts, raises the total on his seat. It also finds the animation of a user's mount. No money
 * moves here.
 */
import { randomUUID } from "node:crypto";
import type { Account } from "../accounts";
import { giftArchive } from "../giftArchives";
import { type Good, mountOf } from "../goods";
import { receive } from "../received";
import { change } from "./change";
import { say } from "./chat";
import { type Room, seatOf } from "./Room";

/** Everybody sees who gives what to whom. */
export function showGift(room: Room, from: Account, to: Account, { id, name, price, thing }: Good, number = 1) {
  const { length: size } = giftArchive(thing);
  const gift = { id, type: "normal", size, _num: number, with_end: 0, price, name, image: "" };
  const giver = { uid: from.uid, from: from.name, title: from.title, vip_new: from.vip, defends: 0 };
  const text = `${from.name} 打赏 ${to.name}`;
  say(room, text, { type: "package", uuid: randomUUID(), ...giver, uids: [to.uid], to: to.name, gift, price }, from);
  receive(to.uid, id, number);
  const seat = seatOf(room, to.uid);
  // Passes nobody as the asker, so `change` checks no right. Three gifts at 200 add 600 to the
  // seat; without a seat only the chat and the wall show them.
  if (seat && room.config.package === 1) change(room, () => void (seat.package += price * number));
}

/** The animation plays on all screens when its rider comes in. */
export function mountsOf(uid: number) {
  const mount = mountOf(uid);
  return mount && { id: mount.id, type: "fullscreen", size: giftArchive(mount.thing).length };
}
