import { chance } from "../../world/chance";
import { goodsOf } from "../bag/goods";
import { whims } from "../room/roomsLife";
import { giveInRoom } from "./giveInRoom";

const luck = chance("flowers");
const gifts = goodsOf("gift");
/** A flower, not a castle. */
const small = gifts.filter(({ price }) => price < 5000);

/** Somebody who likes what he hears says it with a flower, or with a whole bunch. */
whims.push((room) => {
  const seated = room.list.flatMap(({ uid }) => room.visitors.get(uid)?.who ?? []);
  const from = luck.of([...room.visitors.values()]).who;
  const others = seated.filter(({ uid }) => uid !== from.uid);
  if (!from.simulated || !others.length) return;
  const isGreat = luck.next() < 0.1;
  giveInRoom(room, from, [luck.of(others)], luck.of(isGreat ? gifts : small), isGreat ? 1 : luck.of([1, 1, 1, 5, 9]));
});
