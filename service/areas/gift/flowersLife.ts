import { seededRandom } from "../../world/seededRandom";
import { giftsOfKind } from "../bag/giftCatalog";
import { botActionHooks } from "../room/roomsLife";
import { giveInRoom } from "./giveInRoom";

const luck = seededRandom("flowers");
const gifts = giftsOfKind("gift");
/** The cheaper gifts, for usual occasions. */
const small = gifts.filter(({ price }) => price < 5000);

/** Simulated visitors sometimes give a small gift to someone on a seat, rarely a large one. */
botActionHooks.push((room) => {
  const seated = room.list.flatMap(({ uid }) => room.visitors.get(uid)?.who ?? []);
  const from = luck.pickFrom([...room.visitors.values()]).who;
  const others = seated.filter(({ uid }) => uid !== from.uid);
  if (!from.simulated || !others.length) return;
  const isGreat = luck.next() < 0.1;
  giveInRoom(
    room,
    from,
    [luck.pickFrom(others)],
    luck.pickFrom(isGreat ? gifts : small),
    isGreat ? 1 : luck.pickFrom([1, 1, 1, 5, 9]),
  );
});
