import type { NearbyPerson } from "../../wire/nearby";
import { openApi, Reply } from "../server/api";
import { type Account, accounts } from "../world/accounts";
import { chance } from "../world/chance";
import { now } from "../world/clock";
import { followed, interests } from "../world/interests";
import { presence } from "../world/presence";
import { relations } from "../world/relations";
import { ago } from "../world/times";

const size = 20;
/** In kilometres. */
const farthest = 50;
const games = interests.flatMap(({ data }) => data);

type Spot = [longitude: number, latitude: number];
/** Where people last looked around. */
const spots = new Map<number, Spot>();

/** Simulated people live wherever somebody looks for company. */
function distanceTo({ uid, simulated }: Account, [longitude, latitude]: Spot): number {
  if (simulated) return chance(`near ${uid}`).int(1, 300) / 10;
  const [x, y] = spots.get(uid) ?? [Number.POSITIVE_INFINITY, 0];
  return Math.hypot((x - longitude) * Math.cos((latitude * Math.PI) / 180), y - latitude) * 111;
}

function rowOf(who: Account, distance: number, me: Account | undefined): NearbyPerson {
  const { uid, icon, name, sex, sign, birthday, simulated } = who;
  const room = presence.roomOf(uid);
  const wish = followed.get(uid)?.[0] ?? (simulated ? games[uid % games.length]?.cid : 0);
  return {
    ...{ uid, icon, name, sex, sign },
    age: new Date(now()).getFullYear() - Number(birthday.slice(0, 4)),
    online: presence.isOnline(uid) ? 1 : 0,
    online_diff: ago(now() - presence.lastSeen(uid)),
    position: distance < 1 ? `${Math.max(1, Math.round(distance * 10)) * 100}m` : `${distance.toFixed(1)}km`,
    in_room: room?.rid ?? 0,
    room_tag_new: room?.prefix ?? "",
    _name: games.find(({ cid }) => cid === wish)?.name ?? "",
    _pid: 0,
    _isinterest: wish ? 1 : 0,
    _audio: "",
    follow: me && relations.isFollowing(me.uid, uid) ? 1 : 0,
  };
}

openApi("home/nearby", ({ me, query, form }) => {
  const here: Spot = [Number(form.longitude) || 0, Number(form.latitude) || 0];
  if (me && here.some(Boolean)) spots.set(me.uid, here);
  const start = (Math.max(1, Number(query.page) || 1) - 1) * size;
  const people = [...accounts.all.values()]
    .filter((who) => who !== me && who.deleted < 2 && !(me && relations.isApart(me.uid, who.uid)))
    .filter(({ sex }) => !Number(form.sex) || sex === Number(form.sex))
    .map((who) => ({ who, distance: distanceTo(who, here) }))
    .filter(({ distance }) => distance <= farthest)
    .sort((a, b) => a.distance - b.distance || a.who.uid - b.who.uid);
  const page = people.slice(start, start + size).map(({ who, distance }) => rowOf(who, distance, me));
  return new Reply([{ data: page }], { more: people.length > start + size });
});
