import type { Profile as SentProfile } from "../../../wire/profile";
import type { Fields } from "../../../wire/replies";
import { ask } from "../../base/ask";
import { toInt, toItems, toList, toMap, toText } from "../../base/read";
import { relations } from "../../link/Relations";
import { lastSeen } from "./lastSeen";

export type Profile = ReturnType<typeof readProfile>;
export type Skill = Profile["skills"][number];

const readSkill = ({ cid, name, icon, _level, num, _price }: Fields<SentProfile["skill"][number]>) => {
  const prices = toItems(_price, ({ price, cheap }) => ({ price: toInt(price), isCheap: toInt(cheap) > 0 }));
  // of two equal prices the later one counts
  const lowest = prices.reduceRight((best, one) => (best && best.price <= one.price ? best : one), prices.at(-1));
  return {
    cid: toInt(cid),
    name: toText(name),
    icon: toText(icon),
    level: toText(_level),
    orders: toInt(num),
    hasPrice: prices.length > 0,
    isCheap: lowest?.isCheap ?? false,
  };
};

function readRoom(sent: Fields<SentProfile>["room"]) {
  const room = toMap(sent);
  return {
    rid: toInt(room.uid),
    name: toText(room.name),
    icon: toText(room.icon),
    prefix: toText(room.prefix),
    tag: toText(room.tag),
    types: toText(room.types),
    boss: toInt(room.boss_uid),
    online: toInt(room.online_num),
    real: toInt(room.real),
  };
}

export const readProfile = (sent: Partial<Fields<SentProfile>>) => ({
  name: toText(sent.name),
  icon: toText(sent.icon).trim(),
  photos: toList(sent.photos).flatMap((photo) => toText(photo) || []),
  deleted: toInt(sent.deleted),
  role: toInt(sent.role),
  mark: toText(sent.mark_name),
  sign: toText(sent.sign),
  title: toInt(sent.title),
  vip: toInt(sent.vipLevel),
  sex: toInt(sent.sex),
  birthday: toText(sent.birthday),
  city: toText(sent.city),
  isOnline: toInt(sent.online_dateline) > 0 && toInt(sent.online_status) === 0,
  /** In the service's words. */
  lastSeen: toInt(sent.online_dateline) > 0 ? toText(sent.online_dateline_diff) : "",
  room: readRoom(sent.room),
  interests: toItems(sent.interest, ({ name }) => toText(name) || undefined),
  gifts: toItems(sent.gifts, ({ gid, name, num }) => ({ id: toInt(gid), name: toText(name), number: toInt(num) })),
  skills: toInt(sent.service_pause) > 0 ? [] : toItems(sent.skill, readSkill),
  record: toMap(sent.game_history) as Record<string, unknown>,
  game: { zone: toText(toMap(sent.game).gameZone), id: toText(toMap(sent.game).gameId) },
});

/** With a room's number it tells of the game that is played there. */
export async function loadProfile(uid: number, rid: number, signal: AbortSignal): Promise<Profile> {
  const sent = toMap(await ask("profile/home/", { query: { version: 6, uid, rid }, signal }));
  relations.learn(uid, toInt(sent.follow) > 0);
  const profile = readProfile(sent);
  lastSeen.set(uid, profile);
  return profile;
}

/** An empty name takes the mark away. */
export const markName = (uid: number, name: string) => ask("account/mark", { form: { target: uid, name } });

export const report = (uid: number, type: number, text: string, photos: readonly string[]) =>
  ask("cloud/report", { form: { to: uid, type, desc: text, photo: JSON.stringify(photos) } });
