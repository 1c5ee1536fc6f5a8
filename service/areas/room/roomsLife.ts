import { type Account, accounts } from "../../world/accounts";
import { chance } from "../../world/chance";
import { mountOf, put, putOn } from "../gift/bags";
import { goods } from "../gift/goods";
import "../../world/people";
import { everyNow } from "../../world/habits";
import { presence } from "../../world/presence";
import { showGift } from "../gift/roomGifts";
import { become } from "../guard/becomeGuard";
import { isBanned } from "./bans";
import { say } from "./chat";
import { hostIsApart, mustSit, openSeat, type Room, type RoomFacts, seatOf } from "./Room";
import { rooms } from "./rooms";
import { joinMic, joinQueue, leavelMic } from "./seats";
import { greetings, nods, replies, type Said, type Topic, talksAbout, welcomes } from "./talksLife";
import { enter, leave } from "./visits";

/** A room of every kind, each with its host. */
const places: [name: string, topic: Topic, facts: RoomFacts][] = [
  ["深夜食堂，不聊减肥", "night", { background: "normal", description: "一碗热汤面，一群睡不着的人。" }],
  ["点歌台｜唱给你听", "music", { types: "joy", background: "music", package: 1, description: "点歌请排队，跑调不收费。" }],
  ["峡谷五排，缺辅助", "king", { type: "king", background: "king", seats: 6 }],
  ["跳机场！刚枪小队", "chook", { type: "chook", background: "pk", seats: 6 }],
  ["今晚心动信号", "love", { types: "cp-love", background: "friend", description: "先聊天，再选择，最后揭晓。" }],
  [
    "金牌派单厅",
    "order",
    { types: "order", background: "order", mode: "lock", reception: 1, paier: 1, o_num: 36, o_duration: 4320 },
  ],
  ["耳朵借我一下", "night", { types: "radio", background: "radio" }],
  ["守护小电台", "music", { types: "radio-defend", background: "radio", seats: 5 }],
  ["随便坐坐，随便聊聊", "chat", { types: "auto", background: "water", seats: 8 }],
  ["新朋友看过来", "friend", { background: "friend", seats: 8 }],
  ["排麦唱歌，先到先唱", "music", { mode: "lock", background: "music" }],
  ["双人自习室", "chat", { types: "cp", background: "water", seats: 2 }],
  ["贵宾会客厅", "friend", { property: "vip", background: "order" }],
  ["北风车队语音", "king", { property: "fleet", type: "king", background: "lol" }],
  ["剧本杀·长安旧梦", "story", { property: "game", type: "juben", background: "joy", seats: 7 }],
  ["老友局（有密码）", "chat", { password: "1234", background: "joy" }],
  ["几个熟人的小客厅", "night", { types: "private", property: "private", background: "water", seats: 7 }],
  ["云朵陪玩厅", "order", { types: "order", background: "order", mode: "lock", reception: 1, paier: 1 }],
];

interface Scene {
  room: Room;
  /** Each comes again when all others were had. */
  talks: Said[][];
  /** Who talks, in the order of the talk's speakers. */
  cast: Account[];
  lines: Said[];
  /** The number of the last line that they listened to. */
  heard: number;
}

const luck = chance("rooms");
const people = [...accounts.all.values()].filter(({ simulated }) => simulated);
const gifts = [...goods.values()].filter(({ kind }) => kind === "gift");
const mounts = [...goods.values()].filter(({ kind }) => kind === "mounts");
for (const { uid, title } of people) {
  if (title < 4 || mountOf(uid)) continue;
  const { id } = luck.of(mounts);
  put(uid, id);
  putOn(uid, id, 1);
}
const hosts = people.slice(0, places.length);
const guests = people.slice(places.length);

const scenes: Scene[] = [];

/** From now on there is talk in this room, in an order of its own. */
export function animate(room: Room, topic: Topic) {
  if (scenes.some((scene) => scene.room === room)) return;
  const { next } = chance(`talks ${room.config.rid}`);
  const talks = [...talksAbout(topic), ...(topic === "chat" ? [] : talksAbout("chat"))].map((talk) => ({ talk, at: next() }));
  talks.sort((one, other) => one.at - other.at);
  scenes.push({ room, talks: talks.map(({ talk }) => talk), cast: [], lines: [], heard: 0 });
}

for (const [index, [name, topic, facts]] of places.entries()) {
  animate(rooms.create(hosts[index] as Account, { name, ...facts }), topic);
}

const freeFor = ({ config }: Room) => guests.filter(({ uid }) => !presence.roomOf(uid) && !isBanned(config.rid, uid));

/** Managers seat people where a queue is kept, so the host does it here. A real one decides himself. */
function sit({ room }: Scene, who: Account, position = -1) {
  if (room.config.mode === "lock" && !room.owner.simulated) return;
  if (!seatOf(room, who.uid) && (position >= 0 || openSeat(room))) joinMic(room, room.owner, position, who);
}

/** The seats beside a radio host are his guards'. The silver one waits for whoever comes. */
function guardHost(scene: Scene, friends: Account[]) {
  for (const level of [1, 3] as const) {
    const who = friends.pop();
    if (!who) return;
    become(scene.room, who.uid, scene.room.owner.uid, level);
    sit(scene, who, level);
  }
}

/** A host opens his room with some friends, who are there when the first visitor comes. */
function open(scene: Scene) {
  const { room } = scene;
  scene.heard = room.lines.at(-1)?.messageId ?? 0;
  enter(room, room.owner);
  if (!hostIsApart(room)) sit(scene, room.owner, 0);
  const friends = freeFor(room).slice(0, luck.int(3, 6));
  for (const who of friends) {
    room.admitted.add(who.uid);
    enter(room, who);
  }
  const [last, ...first] = friends;
  if (room.config.types === "radio-defend") guardHost(scene, first);
  else for (const who of first) sit(scene, who);
  if (last && room.config.mode === "lock") joinQueue(room, last);
}

export const hasRealPeople = ({ visitors }: Room) => [...visitors.values()].some(({ who }) => !who.simulated);

/** A real person who comes in or says something is not left without a word. */
function answer(scene: Scene): boolean {
  const { room } = scene;
  const news = room.lines.filter(({ messageId }) => messageId > scene.heard);
  scene.heard = room.lines.at(-1)?.messageId ?? 0;
  const isReal = (uid: number) => uid > 0 && accounts.get(uid)?.simulated === false;
  const last = news.findLast(({ extra, user }) => isReal(Number(user?.id ?? (extra.type === "notify" ? extra.uid : 0))));
  const others = [...room.visitors.values()].filter(({ who }) => who.simulated);
  if (!last || !others.length) return false;
  const text = last.user ? (replies.find(([topic]) => topic.test(last.content))?.[1] ?? nods) : welcomes;
  speak(room, luck.of(others).who, luck.of(text));
  return true;
}

function talk(scene: Scene) {
  if (!scene.lines.length) {
    const next = scene.talks.shift() ?? [];
    scene.talks.push(next);
    scene.lines = [...next];
    const others = [...scene.room.visitors.values()]
      .map(({ who }) => who)
      .filter((who) => who.simulated && who !== scene.room.owner);
    scene.cast = scene.room.owner.simulated ? [scene.room.owner, ...others] : others;
  }
  const line = scene.lines.shift();
  const who = scene.cast[(line?.speaker ?? 1) - 1];
  if (line && who && scene.room.visitors.has(who.uid)) speak(scene.room, who, line.text);
}

export const speak = (room: Room, who: Account, text: string) =>
  say(
    room,
    text,
    { vip: who.vip, vip_new: who.vip, title: who.title, defends: 0, position: seatOf(room, who.uid)?.position ?? -1 },
    who,
  );

export const greet = (room: Room, who: Account) => speak(room, who, luck.of(greetings));

function come({ room }: Scene) {
  const free = freeFor(room);
  const most = room.config.property === "private" ? 4 : 12; // a seat stays free for a real person
  if (!free.length || room.visitors.size > most || (room.password && !room.owner.simulated)) return;
  const who = luck.of(free);
  room.admitted.add(who.uid);
  enter(room, who);
  greet(room, who);
}

function go({ room, cast }: Scene) {
  const idle = [...room.visitors.values()].filter(
    ({ who }) => who.simulated && who !== room.owner && !cast.slice(0, 3).includes(who),
  );
  if (idle.length) leave(luck.of(idle).who.uid);
}

/** Sits down or stands up; where a queue is kept, one waits first. */
function move(scene: Scene) {
  const { room } = scene;
  const { who } = luck.of([...room.visitors.values()]);
  if (!who.simulated || who === room.owner || room.config.types === "radio-defend" || mustSit(room, who.uid)) return;
  const waits = room.queue.some(({ uid }) => uid === who.uid);
  if (seatOf(room, who.uid)) luck.next() < 0.4 && leavelMic(room, who);
  else if (room.config.mode === "lock" && !waits) joinQueue(room, who);
  else sit(scene, who);
}

/** Somebody who likes what he hears says it with a flower, or with a whole bunch. */
function give({ room }: Scene) {
  const seated = room.list.flatMap(({ uid }) => room.visitors.get(uid)?.who ?? []);
  const from = luck.of([...room.visitors.values()]).who;
  const others = seated.filter(({ uid }) => uid !== from.uid);
  if (from.simulated && others.length) showGift(room, from, [luck.of(others)], luck.of(gifts), luck.of([1, 1, 1, 5, 9]));
}

/** Mostly they talk; now and then somebody comes, goes, sits down or stands up. */
everyNow(1000, () => {
  for (const scene of scenes) {
    const { room } = scene;
    if (room.closed || room.play) continue; // players talk of their game
    if (!room.owner.simulated && !hasRealPeople(room)) {
      for (const uid of [...room.visitors.keys()]) leave(uid);
      continue;
    }
    if (!room.visitors.has(room.owner.uid) && room.owner.simulated) open(scene);
    if (luck.next() < 0.4 && answer(scene)) continue;
    const whim = luck.next();
    if (whim < 0.25) talk(scene);
    else if (whim < 0.27) come(scene);
    else if (whim < 0.285) go(scene);
    else if (whim < 0.3) move(scene);
    else if (whim < 0.315) give(scene);
  }
});
