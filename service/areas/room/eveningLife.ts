import { isUserRoomGame, type RoomKind, type UserRoomGame } from "../../../wire/roomKinds";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { changeRoom } from "./changeRoom";
import { hostReturnMs, msWithoutRealUsers } from "./company";
import { shutRoom } from "./manage";
import { passersBy } from "./passersBy";
import type { Room, RoomSetup } from "./Room";
import { rooms } from "./rooms";
import { startRoomTalk } from "./roomsLife";
import { roomTitles } from "./roomTitles";
import type { RoomTopic } from "./topics";

/** A room's topic and settings. Without a topic players talk only of their game. */
type Plan = [topic: RoomTopic | undefined, facts: RoomSetup];

const plans: Record<Exclude<RoomKind, UserRoomGame>, Plan> = {
  king: ["king", { type: "king", background: "king", seats: 6 }],
  chook: ["chook", { type: "chook", background: "pk", seats: 6 }],
  juben: [undefined, { property: "game", type: "juben", background: "radio" }],
  joy: ["chat", { types: "joy", background: "joy" }],
  radio: ["night", { types: "radio", background: "radio" }],
  cp: ["love", { types: "cp-love", background: "friend" }],
  order: ["order", { types: "order", background: "order", mode: "lock", reception: 1, paier: 1 }],
  auto: ["chat", { types: "auto", background: "water", seats: 8 }],
};

const planFor = (kind: RoomKind): Plan =>
  isUserRoomGame(kind) ? [undefined, { type: kind, types: "joy", background: kind }] : plans[kind];

/** The share of the evening rooms that is open in each hour of the day. */
const share = [0.5, 0.3, 0.1, 0, 0, 0, 0.1, 0.2, 0.3, 0.3, 0.3, 0.4, 0.5, 0.5, 0.4, 0.4, 0.5, 0.6, 0.8, 1, 1, 1, 1, 0.8];

/** The rooms, with their places among those of their kind, from 0 (opens first, closes last) to 1. */
const evening: { room: Room; place: number }[] = [];
const hosts = passersBy.values();

for (const [kind, titles] of roomTitles.evening) {
  const [topic, facts] = planFor(kind);
  for (const [index, name] of titles.entries()) {
    const host = hosts.next().value;
    if (!host) throw new Error("More rooms than hosts");
    const room = rooms.create(host, { name, ...facts });
    room.closed = "owner";
    if (topic) startRoomTalk(room, topic);
    evening.push({ room, place: (index + 0.5) / titles.length });
  }
}

/** Whether the room should be open now. Each has its own delay, so that they do not all open at once. */
function isTime({ room, place }: { room: Room; place: number }) {
  const late = seededRandom(room.config.rid).int(0, 40) * 60_000;
  return place < (share[new Date(now() - late).getHours()] ?? 0);
}

// a few at a time, because opening all rooms at once would block the service
scheduleBots(2000, () => {
  const due = evening.filter((one) => isTime(one) === Boolean(one.room.closed) && one.room.closed !== "house");
  for (const { room } of due.filter(({ room }) => msWithoutRealUsers(room) > hostReturnMs).slice(0, 4)) {
    tryTransaction(() => {
      if (room.closed) changeRoom(room, () => void (room.closed = false));
      else shutRoom(room, "owner");
    });
  }
});
