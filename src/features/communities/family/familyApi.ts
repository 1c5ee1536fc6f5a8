/*
 * Holds the requests about families and turns their replies into typed objects. The loaders treat
 * whatever the service sends as unknown and pass it field by field through the read helpers, so
 * the screens can rely on the interfaces below. Rows of people without a positive uid are dropped
 * from the member and friend lists, and a family without a founder is an error. The functions that
 * change something send a form and leave it to the caller to load again.
 */
import {
  friendStates,
  type MemberFace,
  type MembershipState,
  membershipStates,
  type Family as SentFamily,
  type FamilyFriend as SentFriend,
} from "../../../../wire/communities";
import type { RequestFields } from "../../../../wire/requestSchema";
import { type RoomType, roomTypes } from "../../../../wire/room";
import { oneOf, toBool, toInt, toItems, toObject, toText } from "../../../base/read";
import { ask, askReply } from "../../../base/requests/ask";
import { Session } from "../../../base/session/Session";
import { R } from "../R";

/**
 * The names with underscores are those of the service, and saveFamily sends several of them back
 * unchanged.
 */
export interface Family {
  id: number;
  name: string;
  prefix: string;
  icon: string;
  /** A new cover that waits for its review. */
  tmp_icon: string;
  description: string;
  tagValue: string;
  allow_manage: boolean;
  allow_invite: boolean;
  allow_search: boolean;
  quiet: boolean;
  forbidden: boolean;
  founder: MemberFace & { title: number };
  /**
   * Worked out while loading from the session's user at that moment, not sent by the service.
   */
  isFounder: boolean;
  members: MemberFace[];
  total: number;
  maxTotal: number;
  room:
    | { rid: number; name: string; icon: string; types: RoomType | undefined; boss: number; online: number; real: number }
    | undefined;
  /** The user's membership. */
  standing: MembershipState | undefined;
}

/**
 * Does not check the uid. The founder and the rows of the longer lists are checked by their
 * readers, so a new caller has to decide for itself what a uid of 0 means.
 */
const readFace = ({ uid, name, icon }: Partial<Record<keyof MemberFace, unknown>>): MemberFace => ({
  uid: toInt(uid),
  name: toText(name),
  icon: toText(icon),
});

/**
 * The service's uid is the room's id here and becomes rid. An id of 0 or less means that the
 * family has no room, and the visitor's view then leaves the section out.
 */
function readRoom(sent: unknown): Family["room"] {
  const { uid, name, icon, types, boss_uid, online_num, real } = toObject(sent);
  if (toInt(uid) <= 0) return undefined;
  const facts = { name: toText(name), icon: toText(icon), types: oneOf(roomTypes, types) };
  return { ...facts, rid: toInt(uid), boss: toInt(boss_uid), online: toInt(online_num), real: toInt(real) };
}

export async function loadFamily(groupId: number, signal: AbortSignal): Promise<Family> {
  // The user's membership comes in display, beside the data, so the whole reply is needed and not
  // just its data.
  const { data, display } = await askReply("fleet/info", { form: { groupId }, signal });
  const sent = toObject(data as Parameters<typeof toObject<SentFamily>>[0]);
  const admin = toObject(sent.admin);
  // Put together before the rest, because the check below and isFounder both need the uid as a
  // number.
  const founder = { ...readFace(admin), title: toInt(admin.title) };
  if (founder.uid <= 0) throw new Error(R.string("family_incomplete")); // an incomplete family could be saved over the whole one
  return {
    id: toInt(sent.id, groupId),
    name: toText(sent.name),
    prefix: toText(sent.prefix),
    icon: toText(sent.icon),
    tmp_icon: toText(sent.tmp_icon),
    description: toText(sent.description),
    tagValue: toText(sent.tagValue),
    allow_manage: toBool(sent.allow_manage),
    allow_invite: toBool(sent.allow_invite),
    allow_search: toBool(sent.allow_search),
    quiet: toBool(sent.quiet),
    forbidden: toBool(sent.forbidden),
    founder,
    isFounder: founder.uid === Session.uid,
    members: toItems(sent.members, readFace),
    total: toInt(sent.total),
    maxTotal: toInt(sent.maxTotal),
    room: readRoom(sent.room),
    standing: oneOf(membershipStates, display),
  };
}

/**
 * The part of a family that its settings can change. Members, totals and the founder are outside
 * it.
 */
export type FamilySettings = Pick<
  Family,
  "name" | "prefix" | "icon" | "description" | "forbidden" | "allow_invite" | "allow_search" | "quiet" | "allow_manage"
>;

/**
 * Sends all nine settings each time, so the caller must start from a loaded family and not from
 * blanks. The form is built name by name because a whole Family also fits the parameter type, and
 * its members or room must not be sent along.
 */
export function saveFamily(groupId: number, settings: FamilySettings) {
  const { name, prefix, icon, description, forbidden, allow_invite, allow_search, quiet, allow_manage } = settings;
  const flags = { forbidden, allow_invite, allow_search, quiet, allow_manage };
  return ask("fleet/modify", { form: { groupId, name, prefix, icon, description, ...flags } });
}

/** Returns the id of the new family. */
export const createFamily = async (form: Record<"prefix" | "name" | "icon", string>) =>
  toInt(await ask("fleet/create", { form }));

export interface ListedMember extends MemberFace {
  title: number;
  online: boolean;
  /** When the member was last online. */
  seen: string;
  standing: MembershipState | undefined;
}

type ListType = RequestFields["fleet/members"]["type"];

/**
 * Each call also sends delRedPoint, whatever type is asked for, so it is not a plain read. The
 * totals come from the reply and may differ from the number of people returned. The field in is
 * renamed because it is a reserved word.
 */
export async function loadFamilyMembers(groupId: number, type: ListType, signal: AbortSignal) {
  const form: RequestFields["fleet/members"] = { groupId, delRedPoint: true, type };
  const { data, in: isIn, total, maxTotal } = await askReply("fleet/members", { form, signal });
  // Here an online_status of 0 means online, the opposite of the friends' online field, which has
  // to be above 0. The result is a boolean in both lists, so the screens need not know.
  const people = toItems(data, (row): ListedMember | undefined =>
    toInt(row.uid) > 0
      ? {
          ...readFace(row),
          title: toInt(row.title),
          online: toInt(row.online_status) === 0,
          seen: toText(row.online_diff),
          standing: oneOf(membershipStates, row.state),
        }
      : undefined,
  );
  return { people, isIn: toBool(isIn), total: toInt(total), maxTotal: toInt(maxTotal) };
}

/**
 * Unlike a listed member's standing, the state is never undefined: one that is not in friendStates
 * is read as "other".
 */
export interface FamilyFriend extends MemberFace {
  title: number;
  sex: number;
  online: boolean;
  seen: string;
  /** The friend's membership. */
  state: SentFriend["state"];
}

export const loadFamilyFriends = async (groupId: number, signal: AbortSignal): Promise<FamilyFriend[]> =>
  toItems(await ask("fleet/getFriends", { query: { groupId }, signal }), (row) =>
    toInt(row.uid) > 0
      ? {
          ...readFace(row),
          title: toInt(row.title),
          sex: toInt(row.sex),
          online: toInt(row.online) > 0,
          seen: toText(row.online_diff),
          state: oneOf(friendStates, row.state, "other"),
        }
      : undefined,
  );

export const addToFamily = (groupId: number, uids: readonly number[]) => ask("fleet/add", { form: { groupId, uids } });
export const sendFamilyRequest = (groupId: number) => ask("fleet/request", { form: { groupId } });
/**
 * Uses the same path as sending a request; unmark alone makes it a withdrawal.
 */
export const withdrawFamilyRequest = (groupId: number) => ask("fleet/request", { form: { groupId, unmark: true } });
export const quitFamily = (groupId: number) => ask("fleet/quit", { form: { groupId } });
export const dissolveFamily = (groupId: number) => ask("fleet/dismiss", { form: { groupId } });
