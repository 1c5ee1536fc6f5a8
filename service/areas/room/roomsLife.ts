import type { Account } from "../../world/accounts";
import { scheduleBots } from "../../world/botSchedule";
import { presence } from "../../world/presence";
import { seededRandom } from "../../world/seededRandom";
import { simulatedPeople } from "../../world/simulatedPeople";
import { forgetHeard, noteHeard } from "../../world/texts";
import { mountOf, putInBag, startWearing } from "../bag/bags";
import { goodsOf } from "../bag/giftCatalog";
import { isBanned } from "./bans";
import { aloneFor, findBotVisitor, hasRealPeople, hostReturnMs, isBotEngaged, noteCompany } from "./company";
import { hasPlace, lookAfterGuests, makePlace } from "./courtesy";
import { houseRooms } from "./houseRooms";
import { passersBy } from "./passersBy";
import type { ActiveGame } from "./plays";
import { hostIsApart, isUnlistedRoom, mustSit, type Room, seatedCount, seatOf } from "./Room";
import { type RoomHappening, RoomTalk } from "./RoomTalk";
import { becomeGuard } from "./roomGuards";
import { rooms } from "./rooms";
import { joinMic, joinQueue, leavelMic } from "./seats";
import { type RoomTopic, roomTopics, sharedTopics } from "./topics";
import { enterRoom, leaveRoom, roomEntryHooks } from "./visits";

interface Scene {
  room: Room;
  floor: RoomTalk;
  /** When somebody simulated may sit down again, in seconds: who saw a seat become free has time to take it. */
  rest: number;
  seated: number;
  /** Takes his leave. */
  going?: Account | undefined;
  /** Its guests have noticed that their host is gone. */
  isDeserted?: boolean;
  /** Those who went last do not come back at once. */
  gone: number[];
}

const luck = seededRandom("rooms");
const mounts = goodsOf("mounts");
for (const { uid, title } of simulatedPeople) {
  if (title < 4 || mountOf(uid)) continue;
  const { id } = luck.pickFrom(mounts);
  putInBag(uid, id);
  startWearing(uid, id, 1);
}
const hosts = simulatedPeople.slice(0, houseRooms.length);
const guests = [...simulatedPeople.slice(houseRooms.length), ...passersBy];

const scenes = new Map<Room, Scene>();
let time = 0;

/** From now on there is talk in this room. */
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

/** Managers seat people where a queue is kept, so the host does it here. A real one decides himself. */
function sit({ room, rest }: Scene, who: Account, position = -1) {
  if (room.config.mode === "lock" && !room.owner.simulated) return;
  if (!seatOf(room, who.uid) && (position >= 0 || (time >= rest && hasPlace(room)))) joinMic(room, room.owner, position, who);
}

/** The seats beside a radio host are his guards'. The silver one waits for whoever comes. */
function guardHost(scene: Scene, friends: Account[]) {
  for (const level of [1, 3] as const) {
    const who = friends.pop();
    if (!who) return;
    becomeGuard(scene.room, who.uid, scene.room.owner.uid, level);
    sit(scene, who, level);
  }
}

/** A host opens his room with some friends, who are there when the first visitor comes. Most go where there is fun. */
function open(scene: Scene) {
  const { room } = scene;
  enterRoom(room, room.owner);
  if (!hostIsApart(room)) sit(scene, room.owner, 0);
  if ([...room.visitors.values()].some(({ who }) => who.simulated && who !== room.owner)) return; // he was only away for a while
  const friends = freeFor(room).slice(0, room.config.types === "joy" ? luck.int(6, 9) : luck.int(2, 5));
  for (const who of friends) {
    if (mustSit(room, who.uid) && !hasPlace(room)) break;
    room.admitted.add(who.uid);
    enterRoom(room, who);
  }
  const [last, ...first] = friends.filter(({ uid }) => room.visitors.has(uid));
  if (room.config.types === "radio-defend") guardHost(scene, first);
  else for (const who of first) sit(scene, who);
  if (last && room.config.mode === "lock") joinQueue(room, last);
}

/** Whoever waits for a game greets and answers. */
const lobbies = new WeakMap<ActiveGame, RoomTalk>();

export function lobby(room: Room, play: ActiveGame) {
  const floor = lobbies.get(play) ?? new RoomTalk(room, [], []);
  lobbies.set(play, floor);
  floor.beat();
}

/** Nobody has it while a game runs. */
function floorOf(room: Room) {
  if (room.play?.isRunning) return undefined;
  return room.play ? lobbies.get(room.play) : scenes.get(room)?.floor;
}

/** Says what one says then. */
export const reactAsBot = (room: Room, happening: RoomHappening, who: Account) =>
  floorOf(room)?.react(happening, { most: 0, actor: who });

/** Where nothing is free somebody stands up for him. */
export function freeSeatFor(room: Room, who: Account) {
  const floor = floorOf(room);
  if (floor) makePlace(room, floor, who);
}

/** Says a word when he comes in, and somebody may answer it. */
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
  if (!who || (mustSit(room, who.uid) && !hasPlace(room))) return;
  room.admitted.add(who.uid);
  enterRoom(room, who);
  if (isOwn) greetAsBot(room, who, "路过");
  else if (luck.next() < 0.5) greetAsBot(room, who); // others listen first
}

/** Some say why they go. */
function go(scene: Scene) {
  const { room, floor } = scene;
  const idle = [...room.visitors.values()].filter(({ who }) => who.simulated && who !== room.owner && !floor.isNeeded(who));
  if (idle.length < 4) return;
  scene.going = luck.pickFrom(idle).who;
  scene.gone = [...scene.gone.slice(-15), scene.going.uid];
  if (luck.next() < 0.5) floor.react("告辞", { most: 0, actor: scene.going });
}

/** Sits down or stands up; where a queue is kept, one waits first. */
function move(scene: Scene) {
  const { room } = scene;
  const { who } = luck.pickFrom([...room.visitors.values()]);
  if (!who.simulated || who === room.owner || room.config.types === "radio-defend" || mustSit(room, who.uid)) return;
  const waits = room.queue.some(({ uid }) => uid === who.uid);
  if (seatOf(room, who.uid)) luck.next() < 0.4 && leavelMic(room, who);
  else if (room.config.mode === "lock" && !waits) joinQueue(room, who);
  else sit(scene, who);
}

/** What other areas let come over people who sit together: `botWhims.push((room) => …)`. */
export const botWhims: ((room: Room) => void)[] = [];

/** So often in a minute it comes over people to do each of these. */
function follow(scene: Scene, whim: number) {
  const { size } = scene.room.visitors;
  if (whim < (size < 2 ? 5 : size < 6 ? 2 : 0.4)) come(scene);
  else if (whim < 0.7) go(scene);
  else if (whim < 1.3) move(scene);
  else if (whim < 1.6) for (const act of botWhims) act(scene.room);
}

/** He may have lost his line: they talk on and ask where he is. After some minutes they go, one by one. */
function waitForHost(scene: Scene) {
  const { room, floor } = scene;
  const guests = [...room.visitors.values()];
  if (!guests.length) return;
  floor.beat();
  const alone = aloneFor(room);
  if (!scene.isDeserted && alone > 15_000) {
    scene.isDeserted = true;
    floor.react("房主不在", {});
  }
  if (alone > hostReturnMs && luck.next() < 1 / 30) leaveRoom(luck.pickFrom(guests).who.uid);
}

/** Somebody real is here. */
function host(scene: Scene) {
  const { room, floor, going } = scene;
  noteCompany(room);
  scene.isDeserted = false;
  const count = seatedCount(room);
  if (count < scene.seated) scene.rest = time + luck.int(60, 180);
  scene.seated = count;
  if (going && !floor.isNeeded(going)) {
    if (rooms.of(going.uid) === room) leaveRoom(going.uid);
    scene.going = undefined;
  }
  lookAfterGuests(room, floor);
  follow(scene, luck.next() * 60);
}

/** People talk, and now and then somebody comes, goes, sits down or stands up. What nobody sees happens rarely. */
scheduleBots(1000, () => {
  time++;
  for (const scene of scenes.values()) {
    const { room, floor } = scene;
    if (room.closed || room.play) continue; // players talk of their game
    const isVisited = hasRealPeople(room);
    if (!room.owner.simulated && !isVisited) {
      waitForHost(scene);
      continue;
    }
    if (!room.visitors.has(room.owner.uid) && room.owner.simulated && !isBotEngaged(room.owner)) open(scene);
    const moment = time + room.config.rid;
    if (!isVisited && moment % 4) continue; // where nobody listens all have time
    floor.beat();
    if (isVisited) host(scene);
    else if (moment % 240 === 0) {
      lookAfterGuests(room, floor);
      follow(scene, luck.next() * 10);
    }
  }
});

roomEntryHooks.push((room, { uid, simulated }) => {
  if (simulated || !scenes.has(room)) return;
  forgetHeard(uid);
  for (const { content, user } of room.lines) if (user) noteHeard(content, [uid]); // he finds them on his screen
});
