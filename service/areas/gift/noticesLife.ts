import { chance } from "../../world/chance";
import { everyNow } from "../../world/habits";
import { goodsOf } from "../bag/goods";
import { noteworthy, tellEverywhere } from "../room/notices";
import { isHidden } from "../room/Room";
import { rooms } from "../room/rooms";
import { giveInRoom } from "./giveInRoom";

const luck = chance("notices");
const gifts = goodsOf("gift");
const boxes = goodsOf("box");
const dear = gifts.filter(({ price }) => price >= noteworthy);

/** Now and then somebody is lucky or generous, and all rooms hear of it. */
everyNow(40_000, () => {
  const lively = [...rooms.all.values()].filter((room) => !isHidden(room) && !room.closed && room.visitors.size > 1);
  if (!lively.length) return;
  const room = luck.of(lively);
  const people = [...room.visitors.values()]
    .map(({ who }) => who)
    .filter(({ uid, simulated }) => simulated && !room.play?.silenceOf?.(uid));
  const [one, other] = [people.at(-1), people[0]];
  if (!one || !other || one === other) return;
  const event = luck.next();
  if (event < 0.4) {
    const good = luck.of(dear);
    giveInRoom(room, one, [other], good);
    return tellEverywhere(room, one, { type: "package", giftId: good.id, giftNum: 1 }, other);
  }
  const giftId = luck.of(gifts).id;
  const prize = { giftId, giftNum: luck.int(1, 4), giftImage: `static/gift/${giftId}.png` };
  if (event < 0.8) tellEverywhere(room, one, { type: "box", boxName: luck.of(boxes).name, num: luck.of([1, 10]), ...prize });
  else tellEverywhere(room, one, { type: "piece", ...prize });
});
