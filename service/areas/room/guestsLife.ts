import { accounts, isSimulated } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { persistentMap, tryTransaction } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { extraOf } from "../chat/extraOf";
import { messageLog } from "../chat/messageLog";
import { sendMessage } from "../chat/messages";
import { canBotVisit, hasRealPeople } from "./company";
import type { Room } from "./Room";
import { rooms } from "./rooms";
import { greetAsBot, reactAsBot, startRoomTalk } from "./roomsLife";
import type { RoomTopic } from "./topics";
import { enterRoom, leaveRoom, roomEntryHooks } from "./visits";

const luck = seededRandom("guests");
const second = 1000;

/** Topics of simulated guests in a real user's room, by its type. */
const topics: Partial<Record<string, RoomTopic>> = {
  king: "king",
  chook: "chook",
  friends: "friend",
  music: "music",
  radio: "night",
};

/** Simulated people who have promised a real user to come to a room, and when they come. */
const asked = persistentMap<number, { rid: number; by: number; at: number }>("askedGuests");

messageLog.onSent(({ from, to, type, content }) => {
  const { type: kind, rid } = extraOf(content);
  if (type !== "private" || kind !== "invite_room" || !isSimulated(to) || isSimulated(from)) return;
  if (canBotVisit(rooms.all.get(Number(rid)), to, from))
    asked.set(to, { rid: Number(rid), by: from, at: now() + luck.int(10, 20) * second });
});

/** Lets an invited simulated person enter. If the room refuses him, he tries again for two minutes, then apologises. */
function come(uid: number, { rid, by, at }: { rid: number; by: number; at: number }) {
  const [room, who] = [rooms.all.get(rid), accounts.get(uid)];
  if (!room || !who || now() < at) return;
  if (!canBotVisit(room, uid, by)) {
    if (now() < at + 120 * second) return;
    asked.delete(uid);
    return void sendMessage(uid, by, "刚想进来，没进得去，下次一定");
  }
  room.admitted.add(uid);
  enterRoom(room, who);
  asked.delete(uid);
  greetAsBot(room, who);
}

interface Visit {
  room: Room;
  /** Until when the visitor waits for something to happen. */
  until: number;
  /** Id of the last chat message before the visit. */
  since: number;
  isGoing?: boolean;
}

/** Uninvited simulated visitors of real users' rooms, by uid. */
const strangers = new Map<number, Visit>();

roomEntryHooks.push((room, { uid, simulated }) => {
  if (!simulated || room.owner.simulated || asked.has(uid)) return;
  strangers.set(uid, { room, until: now() + luck.int(80, 200) * second, since: room.lines.at(-1)?.messageId ?? 0 });
});

/** Whether a real user has written or given something since the visitor came. */
const isLively = ({ room: { lines }, since }: Visit) =>
  lines.some(({ messageId, user, extra }) => {
    const who = Number(user?.id ?? extra.uid);
    return messageId > since && extra.type !== "notify" && accounts.get(who)?.simulated === false;
  });

function lookAround(uid: number, visit: Visit) {
  const { room, until, isGoing } = visit;
  if (rooms.of(uid) !== room || room.play || isLively(visit)) return void strangers.delete(uid);
  if (now() < until) return;
  if (isGoing) return leaveRoom(uid);
  const who = accounts.get(uid);
  if (who) reactAsBot(room, "没动静", who);
  Object.assign(visit, { isGoing: true, until: until + 8 * second });
}

scheduleBots(4000, () => {
  for (const [uid, invitation] of asked) tryTransaction(() => come(uid, invitation));
  for (const [uid, stay] of strangers) tryTransaction(() => lookAround(uid, stay));
  for (const room of rooms.all.values())
    if (!room.owner.simulated && hasRealPeople(room)) startRoomTalk(room, topics[room.config.type] ?? "chat");
});
