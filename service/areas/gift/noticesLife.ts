/*
 * Every 40 seconds, picks a listed, open room with at least two visitors and announces an event of
 * a simulated visitor everywhere. An expensive gift is really given in the room before its notice,
 * while box and piece prizes are notices alone and put nothing in a bag.
 */
import { scheduleBots } from "../../world/botSchedule";
import { seededRandom } from "../../world/seededRandom";
import { giftsOfKind } from "../bag/giftCatalog";
import { announceInAllRooms, minAnnouncedCents } from "../room/notices";
import { isUnlistedRoom } from "../room/Room";
import { rooms } from "../room/rooms";
import { giveInRoom } from "./giveInRoom";

const luck = seededRandom("notices");
const gifts = giftsOfKind("gift");
const boxes = giftsOfKind("box");
const dear = gifts.filter(({ price }) => price >= minAnnouncedCents);

/** Invents a lucky prize or an expensive gift from time to time, announced in all rooms. */
scheduleBots(40_000, () => {
  // Unlisted rooms are left out, since a notice would make them known everywhere.
  const lively = [...rooms.all.values()].filter((room) => !isUnlistedRoom(room) && !room.closed && room.visitors.size > 1);
  if (!lively.length) return;
  const room = luck.pickFrom(lively);
  const people = [...room.visitors.values()]
    .map(({ who }) => who)
    .filter(({ uid, simulated }) => simulated && !room.play?.silenceOf?.(uid));
  // With one candidate, first and last are the same person, and with none both are undefined;
  // either way this round is skipped.
  const [one, other] = [people.at(-1), people[0]];
  if (!one || !other || one === other) return;
  // One draw decides the kind: 40 percent gifts, 40 percent boxes and 20 percent pieces.
  const event = luck.next();
  if (event < 0.4) {
    const good = luck.pickFrom(dear);
    giveInRoom(room, one, [other], good);
    return announceInAllRooms(room, one, { type: "package", giftId: good.id, giftNum: 1 }, other);
  }
  const giftId = luck.pickFrom(gifts).id;
  const prize = { giftId, giftNum: luck.int(1, 4), giftImage: `static/gift/${giftId}.png` };
  if (event < 0.8)
    announceInAllRooms(room, one, { type: "box", boxName: luck.pickFrom(boxes).name, num: luck.pickFrom([1, 10]), ...prize });
  else announceInAllRooms(room, one, { type: "piece", ...prize });
});
