import type { Profile } from "../../wire/profile";
import { openApi } from "../server/api";
import { type Account, accounts } from "../world/accounts";
import { chance } from "../world/chance";
import { now } from "../world/clock";
import { followed, interests } from "../world/interests";
import { presence } from "../world/presence";
import { Refusal } from "../world/Refusal";
import { wallOf } from "../world/received";
import { relations } from "../world/relations";
import { isHidden, seatOf } from "../world/rooms/Room";
import { rooms } from "../world/rooms/rooms";
import { skillsOf } from "../world/skills";
import { ago } from "../world/times";

const cities = ["杭州", "成都", "长沙", "广州", "上海", "北京", "重庆", "厦门", "西安", "武汉", "青岛", ""];
const tags = interests.flatMap(({ data }) => data);

/** Simulated people have pictures of their lives. */
const photosOf = ({ uid, sex, simulated }: Account) =>
  simulated
    ? Array.from({ length: chance(`photos ${uid}`).int(1, 5) }, (_, at) => `life/${sex === 1 ? "m" : "f"}${uid}-${at}.webp`)
    : [];

function interestsOf({ uid, simulated }: Account) {
  const luck = chance(`interests ${uid}`);
  const cids = followed.get(uid);
  return tags.filter(({ cid }) => (cids ? cids.includes(cid) : simulated && luck.next() < 0.2)).map(({ name }) => ({ name }));
}

function roomOf(uid: number): Pick<Profile, "room"> {
  const room = rooms.of(uid);
  if (!room || room.hidden.has(uid) || isHidden(room)) return {};
  const { rid, name, icon, types, online_num, real, paier } = room.config;
  const prefix = presence.roomOf(uid)?.prefix ?? "";
  const boss_uid = paier ? (room.list.at(-1)?.uid ?? 0) : 0;
  return { room: { uid: rid, name, icon, prefix, tag: prefix, types, boss_uid, online_num, real } };
}

/** The account in the game that a room is about, as its seat shows it there. */
function accountIn(rid: number, uid: number): Pick<Profile, "game"> {
  const room = rooms.all.get(rid);
  const seat = room && seatOf(room, uid);
  return seat?.gameId ? { game: { gameId: seat.gameId, gameZone: seat.gameZone } } : {};
}

function presenceOf(uid: number) {
  const at = presence.lastSeen(uid);
  return {
    online_status: Number(!presence.isOnline(uid)),
    online_dateline: Math.floor(at / 1000),
    online_dateline_diff: at ? ago(now() - at) : "",
  };
}

openApi("profile/home", ({ me, query }): Profile => {
  const who = accounts.get(Number(query.uid));
  if (!who) throw new Refusal("用户不存在");
  const { uid, name, icon, deleted, role, sign, title, vip, sex, birthday, resting, simulated } = who;
  return {
    ...{ uid, name, icon, deleted, role, sign, title, sex, birthday },
    ...presenceOf(uid),
    ...roomOf(uid),
    ...accountIn(Number(query.rid), uid),
    photos: photosOf(who),
    follow: Number(!!me && relations.isFollowing(me.uid, uid)),
    mark_name: me ? relations.markOf(me.uid, uid) : "",
    vipLevel: vip,
    city: simulated ? chance(`city ${uid}`).of(cities) : "",
    interest: interestsOf(who),
    gifts: wallOf(uid),
    service_pause: Number(resting),
    skill: skillsOf(who),
    game_history: {},
  };
});
