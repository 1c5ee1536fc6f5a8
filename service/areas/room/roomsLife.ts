import type { Account } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { tryTransaction } from "../../world/kept";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { simulatedPeople } from "../../world/simulatedPeople";
import { forgetHeard, noteHeard } from "../../world/texts";
import { activateWearable, mountOf, putInBag } from "../bag/bags";
import { giftsOfKind } from "../bag/giftCatalog";
import type { ActiveGame } from "./activeGames";
import { isBanned } from "./bans";
import { findBotVisitor, hasRealPeople, hostReturnMs, isBotEngaged, msWithoutRealUsers, noteRealUser } from "./company";
import { hasSpareSeat, seatWaitingUsers, vacateBotSeat } from "./courtesy";
import { houseRooms } from "./houseRooms";
import { passersBy } from "./passersBy";
import { hasSeparateHostSeat, isUnlistedRoom, mustSit, type Room, seatedCount, seatOf } from "./Room";
import { type RoomHappening, RoomTalk } from "./RoomTalk";
import { becomeGuard } from "./roomGuards";
import { rooms } from "./rooms";
import { joinMic, joinQueue, leavelMic } from "./seats";
import { type RoomTopic, roomTopics, sharedTopics } from "./topics";
import { enterRoom, leaveRoom, roomEntryHooks } from "./visits";

interface Scene {
  room: Room;
  floor: RoomTalk;
  /** Until this time, in seconds, simulated people leave free seats to real users. */
  rest: number;
  seated: number;
  /** The simulated guest who is about to leave. */
  going?: Account | undefined;
  /** Whether the guests have noticed that their host is gone. */
  isDeserted?: boolean;
  /** Uids of the guests who left last, and do not come back at once. */
  gone: number[];
}

const luck = seededRandom("rooms");
const mounts = giftsOfKind("mounts");
for (const { uid, title } of simulatedPeople) {
  if (title < 4 || mountOf(uid)) continue;
  const { id } = luck.pickFrom(mounts);
  putInBag(uid, id);
  activateWearable(uid, id, 1);
}
const hosts = simulatedPeople.slice(0, houseRooms.length);
const guests = [...simulatedPeople.slice(houseRooms.length), ...passersBy];

const scenes = new Map<Room, Scene>();
let time = 0;

/** Lets the simulated people of a room talk from now on. */
export function startRoomTalk(room: Room, topic: RoomTopic) {
  if (scenes.has(room)) return;
  const own = roomTopics.get(topic) ?? [];
  scenes.set(room, { room, floor: new RoomTalk(room, own, sharedTopics), rest: 0, seated: 0, gone: [] });
}

for (const [index, [name, topic, facts]] of houseRooms.entries()) {
  startRoomTalk(rooms.create(hosts[index] as Account, { name, ...facts }), topic);
}

const freeFor = ({ config }: Room) =>
  guests.filter(({ uid }) => !presence.roomOf(uid) && !rooms.all.has(uid) && !isBanned(config.rid, uid));

/** Seats a simulated person on behalf of the host. In a room with a queue a real host decides himself. */
function sit({ room, rest }: Scene, who: Account, position = -1) {
  if (room.config.mode === "lock" && !room.owner.simulated) return;
  if (!seatOf(room, who.uid) && (position >= 0 || (time >= rest && hasSpareSeat(room)))) joinMic(room, room.owner, position, who);
}

/** Gives a radio host a gold and a brass guard. The seat of the silver one stays free for visitors. */
function guardHost(scene: Scene, friends: Account[]) {
  for (const level of [1, 3] as const) {
    const who = friends.pop();
    if (!who) return;
    becomeGuard(scene.room, who.uid, scene.room.owner.uid, level);
    sit(scene, who, level);
  }
}

/** Lets a host enter his room with some friends, so that the first visitor meets somebody. Most friends come to "joy" rooms. */
function open(scene: Scene) {
  const { room } = scene;
  enterRoom(room, room.owner);
  if (!hasSeparateHostSeat(room)) sit(scene, room.owner, 0);
  // the host's friends are still here
  if ([...room.visitors.values()].some(({ who }) => who.simulated && who !== room.owner)) return;
  const friends = freeFor(room).slice(0, room.config.types === "joy" ? luck.int(6, 9) : luck.int(2, 5));
  for (const who of friends) {
    if (mustSit(room, who.uid) && !hasSpareSeat(room)) break;
    room.admitted.add(who.uid);
    enterRoom(room, who);
  }
  const [last, ...first] = friends.filter(({ uid }) => room.visitors.has(uid));
  if (room.config.types === "radio-defend") guardHost(scene, first);
  else for (const who of first) sit(scene, who);
  if (last && room.config.mode === "lock") joinQueue(room, last);
}

/** The talk in each room whose game waits for players. Simulated people only greet and reply there. */
const lobbies = new WeakMap<ActiveGame, RoomTalk>();

export function talkInLobby(room: Room, play: ActiveGame) {
  const floor = lobbies.get(play) ?? new RoomTalk(room, [], []);
  lobbies.set(play, floor);
  floor.beat();
}

/** The talk of a room. None while a game runs. */
function floorOf(room: Room) {
  if (room.play?.isRunning) return undefined;
  return room.play ? lobbies.get(room.play) : scenes.get(room)?.floor;
}

export const reactAsBot = (room: Room, happening: RoomHappening, who: Account) =>
  floorOf(room)?.react(happening, { maxOthers: 0, actor: who });

/** Lets a simulated person leave his seat, so that this user can have it. */
export function vacateBotSeatFor(room: Room, who: Account) {
  const floor = floorOf(room);
  if (floor) vacateBotSeat(room, floor, who);
}

/** Lets a simulated visitor greet the room when he comes in. Another one may answer. */
export function greetAsBot(room: Room, who: Account, happening: "进门" | "路过" = "进门") {
  reactAsBot(room, happening, who);
  if (happening === "进门" && luck.next() < 0.3) floorOf(room)?.react("招呼", { actor: who });
}

function come(scene: Scene) {
  const { room, gone } = scene;
  const isOwn = !room.owner.simulated;
  if (room.visitors.size > 12 || (isOwn && (room.password || isUnlistedRoom(room)))) return;
  const isNew = (uid: number) => !gone.includes(uid);
  const who = hasRealPeople(room) ? findBotVisitor(room, isNew) : luck.pickFrom(freeFor(room));
  if (!who || (mustSit(room, who.uid) && !hasSpareSeat(room))) return;
  room.admitted.add(who.uid);
  enterRoom(room, who);
  if (isOwn) greetAsBot(room, who, "路过");
  else if (luck.next() < 0.5) greetAsBot(room, who); // the others only listen at first
}

/** Chooses a guest who leaves soon. Half of them say goodbye. */
function go(scene: Scene) {
  const { room, floor } = scene;
  const idle = [...room.visitors.values()].filter(({ who }) => who.simulated && who !== room.owner && !floor.isNeeded(who));
  if (idle.length < 4) return;
  scene.going = luck.pickFrom(idle).who;
  scene.gone = [...scene.gone.slice(-15), scene.going.uid];
  if (luck.next() < 0.5) floor.react("告辞", { maxOthers: 0, actor: scene.going });
}

/** Lets a simulated guest sit down or stand up. Where a queue is kept he first joins it. */
function move(scene: Scene) {
  const { room } = scene;
  const { who } = luck.pickFrom([...room.visitors.values()]);
  if (!who.simulated || who === room.owner || room.config.types === "radio-defend" || mustSit(room, who.uid)) return;
  const waits = room.queue.some(({ uid }) => uid === who.uid);
  if (seatOf(room, who.uid)) luck.next() < 0.4 && leavelMic(room, who);
  else if (room.config.mode === "lock" && !waits) joinQueue(room, who);
  else sit(scene, who);
}

/** Actions of simulated people on seats, which other areas add: `botActionHooks.push((room) => …)`. */
export const botActionHooks: ((room: Room) => void)[] = [];

/** Lets guests come, go, move or follow a whim. `whim` is random up to 60, so limits 0.3 apart mean 0.3 times a minute. */
function follow(scene: Scene, whim: number) {
  const { size } = scene.room.visitors;
  if (whim < (size < 2 ? 5 : size < 6 ? 2 : 0.4)) come(scene);
  else if (whim < 0.7) go(scene);
  else if (whim < 1.3) move(scene);
  else if (whim < 1.6) for (const act of botActionHooks) act(scene.room);
}

/** Lets guests wait for a real host, who may have lost his connection. After some minutes they leave one by one. */
function waitForHost(scene: Scene) {
  const { room, floor } = scene;
  const guests = [...room.visitors.values()];
  if (!guests.length) return;
  floor.beat();
  const alone = msWithoutRealUsers(room);
  if (!scene.isDeserted && alone > 15_000) {
    scene.isDeserted = true;
    floor.react("房主不在", {});
  }
  if (alone > hostReturnMs && luck.next() < 1 / 30) leaveRoom(luck.pickFrom(guests).who.uid);
}

/** Runs a room with a real user for one second. */
function host(scene: Scene) {
  const { room, floor, going } = scene;
  noteRealUser(room);
  scene.isDeserted = false;
  const count = seatedCount(room);
  if (count < scene.seated) scene.rest = time + luck.int(60, 180);
  scene.seated = count;
  if (going && !floor.isNeeded(going)) {
    if (rooms.of(going.uid) === room) leaveRoom(going.uid);
    scene.going = undefined;
  }
  seatWaitingUsers(room, floor);
  follow(scene, luck.next() * 60);
}

/** Runs a room's simulated people for a second: they talk, come, go, sit down and stand up. */
function run(scene: Scene) {
  const { room, floor } = scene;
  if (room.closed || room.play) return; // while players wait for a game, `talkInLobby` lets them talk
  const isVisited = hasRealPeople(room);
  if (!room.owner.simulated && !isVisited) return waitForHost(scene);
  if (!room.visitors.has(room.owner.uid) && room.owner.simulated && !isBotEngaged(room.owner)) open(scene);
  const moment = time + room.config.rid;
  if (!isVisited && moment % 4) return; // without real users every fourth second is enough
  floor.beat();
  if (isVisited) host(scene);
  else if (moment % 240 === 0) {
    seatWaitingUsers(room, floor);
    follow(scene, luck.next() * 10);
  }
}

scheduleBots(1000, () => {
  time++;
  for (const scene of scenes.values()) tryTransaction(() => run(scene));
});

roomEntryHooks.push((room, { uid, simulated }) => {
  if (simulated || !scenes.has(room)) return;
  forgetHeard(uid);
  // marks the visible messages as heard, so that simulated people do not repeat them
  for (const { content, user } of room.lines) if (user) noteHeard(content, [uid]);
});
