/*
 * Sends the profile feature's requests and turns loosely typed replies into plain objects with
 * fixed types. Fields of a reply pass through the read helpers, so callers need not check them
 * again. Loading a profile also feeds shared state: the follow flag and the mark go to
 * userRelations, and the result goes to profileCache.
 */
import type { Profile as SentProfile } from "../../../wire/profile";
import type { UntrustedFields } from "../../../wire/replies";
import type { Serial } from "../../../wire/requestSchema";
import { roomTypes } from "../../../wire/room";
import { readVideoInfo } from "../../base/media/VideoInfo";
import { oneOf, toDouble, toInt, toItems, toList, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";
import { userRelations } from "../../link/userRelations";
import { profileCache } from "./profileCache";

/**
 * Derived from the reader, so a field added there appears in the type without a second
 * declaration.
 */
export type Profile = ReturnType<typeof readProfile>;

/**
 * A skill counts as cheap if its lowest price is marked so. With 30 (not cheap), 20 (not cheap)
 * and 20 (cheap), the search starts at the last 20 and keeps it against the equal one, so the
 * result is cheap.
 */
const readSkill = ({ cid, name, icon, _level, num, _price }: UntrustedFields<SentProfile["skill"][number]>) => {
  // With no prices the search below starts from an explicit undefined, which reduceRight returns
  // instead of throwing; the skill is then not cheap.
  const prices = toItems(_price, ({ price, cheap }) => ({ price: toInt(price), isCheap: toInt(cheap) > 0 }));
  // the last one of equal prices counts
  const lowest = prices.reduceRight((best, one) => (best && best.price <= one.price ? best : one), prices.at(-1));
  // hasPrice tells a skill without prices from one that merely has no cheap price.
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

/**
 * The room's own number arrives as `uid` and becomes `rid` here; the owner's is `boss_uid`.
 */
function readRoom(sent: UntrustedFields<SentProfile>["room"]) {
  const room = toObject(sent);
  return {
    rid: toInt(room.uid),
    name: toText(room.name),
    icon: toText(room.icon),
    prefix: toText(room.prefix),
    tag: toText(room.tag),
    types: oneOf(roomTypes, room.types),
    boss: toInt(room.boss_uid),
    online: toInt(room.online_num),
    real: toInt(room.real),
  };
}

/**
 * The reply calls this `fleet`. Membership is a number there, and anything above 0 means yes.
 */
function readFamily(sent: UntrustedFields<SentProfile>["fleet"]) {
  const family = toObject(sent);
  return {
    gid: toInt(family.gid),
    isMember: toInt(family.in) > 0,
    icon: toText(family.icon),
    name: toText(family.name),
    total: toInt(family.total),
  };
}

function readGuard(sent: UntrustedFields<SentProfile>["defendMax"]) {
  const guard = toObject(sent);
  return { level: toInt(guard.defend), icon: toText(guard.icon), number: toInt(guard.num) };
}

/** Won games, in percent. */
const rateOf = (won: number, all: number) => (all > 0 ? Math.trunc(100 * (won / all)) : 0);

/**
 * Each field may be absent, hence the Partial. Empty photo texts are dropped by flatMap, as an
 * empty array adds nothing. A paused service hides all skills. Being online needs a positive
 * `online_dateline` and a status of exactly 0. The duel rate is cut, not rounded: 2 wins of 3 give
 * 66, and no completed games give 0 rather than a division by zero.
 */
export const readProfile = (sent: Partial<UntrustedFields<SentProfile>>) => ({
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
  job: toInt(sent.job),
  isChecked: toInt(sent.authentication) > 0,
  /** The user's certificate, as a text. */
  certificate: toText(sent.authenticationSign),
  /** Popularity, as the service writes it; empty if there is none. */
  score: toDouble(sent.authenticationScore) > 0 ? toText(sent.authenticationScore) : "",
  guard: readGuard(sent.defendMax),
  isBusy: toInt(sent.service_busy) > 0,
  isOnline: toInt(sent.online_dateline) > 0 && toInt(sent.online_status) === 0,
  /** When the person was last online, as a text from the service. */
  lastSeen: toInt(sent.online_dateline) > 0 ? toText(sent.online_dateline_diff) : "",
  room: readRoom(sent.room),
  family: readFamily(sent.fleet),
  interests: toItems(sent.interest, ({ name }) => toText(name) || undefined),
  gifts: toItems(sent.gifts, ({ gid, name, num }) => ({ id: toInt(gid), name: toText(name), number: toInt(num) })),
  skills: toInt(sent.service_pause) > 0 ? [] : toItems(sent.skill, readSkill),
  popularity: toInt(sent.credit_god_level),
  duels: toItems(sent.games, ({ id, name, icon }) => ({ id: toText(id), name: toText(name), icon: toText(icon) })),
  duelRate: rateOf(toInt(sent.game_success), toInt(sent.game_complete)),
  videos: toItems(sent.videos, readVideoInfo),
  record: toObject(sent.game_history) as Record<string, unknown>,
  game: { zone: toText(toObject(sent.game).gameZone), id: toText(toObject(sent.game).gameId) },
});

/** Loads a person's profile. With `rid` it contains his record in the game that is played in this room. */
export async function loadProfile(uid: number, rid: number, signal: AbortSignal): Promise<Profile> {
  // If the request fails, this throws before any shared state is touched. The follow flag is taken
  // from the raw reply because Profile has no field for it.
  const sent = toObject(await ask("profile/home/", { query: { version: 6, uid, rid }, signal }));
  userRelations.setFollowed(uid, toInt(sent.follow) > 0);
  const profile = readProfile(sent);
  userRelations.learnMark(uid, profile.mark);
  profileCache.set(uid, profile);
  return profile;
}

/** How customers rate a companion. Undefined if the response is empty. */
export async function loadCredit(uid: number, signal: AbortSignal) {
  const data = await ask("profile/creditTip", { form: { uid }, signal });
  if (!data) return undefined;
  const sent = toObject(data);
  // Reaching the usual score is enough to be high: 4.5 against 4.5 is high, 4.4 is not.
  const score = (score: typeof sent.score1, usual: typeof sent.score1) => ({
    value: toDouble(score),
    isHigh: toDouble(score) >= toDouble(usual),
  });
  // The constant tuple keeps the number of scores in the type, so callers can take them by
  // position.
  return {
    level: toInt(sent.credit_level),
    orders: toText(sent.ordernum, "0"),
    rate: toText(sent.orderper, "0"),
    scores: [score(sent.score1, sent.scorev1), score(sent.score2, sent.scorev2), score(sent.score3, sent.scorev3)] as const,
  };
}

/**
 * An empty or zero `vid` is sent as "0", so the field is never blank.
 */
export const deleteVideo = (vid: Serial) => ask("video/delete", { form: { vid: vid || "0" } });

/**
 * The photos travel as one form field holding a JSON array: a and b become ["a","b"].
 */
export const reportUser = (uid: number, type: number, text: string, photos: readonly string[]) =>
  ask("cloud/report", { form: { to: uid, type, desc: text, photo: JSON.stringify(photos) } });
