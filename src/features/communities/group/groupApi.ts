/*
 * Holds the requests about groups of friends and reads their replies into checked types. Most
 * functions wrap a single request. Creating a group is the exception: if an earlier attempt may
 * have succeeded without an answer, createGroup first searches the user's groups through
 * hasFounded and loadGroup, and sends a new request only if none matches.
 */
import { System } from "../../../base/phone/System";
import { toBool, toInt, toItems, toObject, toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";
import { askIdempotent, findUnsafeRepeat } from "../../../base/requests/askIdempotent";
import { requestJournal } from "../../../base/requests/requestJournal";
import { formerRequestName, requestName } from "../../../base/requests/requestName";
import { Session } from "../../../base/session/Session";
import type { PersonSummary } from "../../../kit/people/PersonRow";

export interface Group {
  id: number;
  name: string;
  tag: string;
  tags: { label: string; val: string }[];
  allow_manage: boolean;
  allow_invite: boolean;
  allow_search: boolean;
  forbidden: boolean;
  isFounder: boolean;
  members: PersonSummary[];
}

/**
 * Gives undefined for a row without a positive uid, and such rows are missing from the lists made
 * with it.
 */
const readPerson = ({ uid, name, icon }: Partial<Record<"uid" | "name" | "icon", unknown>>): PersonSummary | undefined =>
  toInt(uid) > 0 ? { uid: toInt(uid), name: toText(name), icon: toText(icon) } : undefined;

export async function loadGroup(groupId: number, signal: AbortSignal): Promise<Group> {
  const sent = toObject(await ask("group/info", { form: { groupId }, signal }));
  return {
    id: toInt(sent.group_id),
    name: toText(sent.name),
    tag: toText(sent.tag),
    tags: toItems(sent.tags, ({ label, val }) => ({ label: toText(label), val: toText(val) })),
    allow_manage: toBool(sent.allow_manage),
    allow_invite: toBool(sent.allow_invite),
    allow_search: toBool(sent.allow_search),
    forbidden: toBool(sent.forbidden),
    isFounder: toInt(sent.createor) === Session.uid,
    members: toItems(sent.members, readPerson),
  };
}

/**
 * Only the founder sends allow_manage. For others the spread of false adds no field, so the form
 * does not mention that right at all.
 */
export function saveGroup(groupId: number, { name, tag, forbidden, allow_invite, allow_search, allow_manage, isFounder }: Group) {
  const flags = { forbidden, allow_invite, allow_search, ...(isFounder && { allow_manage }) };
  return ask("group/modify", { form: { groupId, name, tag, ...flags } });
}

export const loadBannedMembers = async (groupId: number, signal: AbortSignal): Promise<PersonSummary[]> =>
  toItems(toObject(await ask("group/black", { form: { groupId }, signal })).members, readPerson);

export const loadGroupFriends = async (query: { groupId: number; uid: number }, signal: AbortSignal): Promise<PersonSummary[]> =>
  toItems(await ask("group/getFriends", { query, signal }), readPerson);

/** Whether the user has founded a group of exactly these people. Checks the newest groups first. */
async function hasFounded(uids: readonly number[], signal: AbortSignal) {
  const sent = await ask("friend/data", { form: { type: "group", page: 1, pageSize: 1000 }, signal });
  // Ids of families are left out, since loadGroup asks for groups.
  const ids = toItems(sent, ({ uid }) => (System.isFamily(toInt(uid)) ? undefined : toInt(uid)));
  // Loads one group at a time and stops at the first match. A higher id counts as newer, and a
  // group whose response was just lost should be among the newest. If a load fails, the error ends
  // createGroup too, so nothing is created on an unfinished search.
  for (const id of ids.toSorted((a, b) => b - a)) {
    const { isFounder, members } = await loadGroup(id, signal);
    const others = members.filter(({ uid }) => uid !== Session.uid);
    // Equal length plus every member found means the same people, provided that uids has no
    // duplicates and leaves out the user. For 2 and 3, a group with 3 and 2 matches, while one
    // with 2, 3 and 4 fails on the length.
    if (isFounder && others.length === uids.length && others.every(({ uid }) => uids.includes(uid))) return true;
  }
  return false;
}

/** Creates a group, unless a lost request did so. Returns 0, or what is missing: 1 a phone number, 2 an identity check. */
export async function createGroup(uids: readonly number[], signal: AbortSignal) {
  // Sorting makes the order of choice irrelevant: 3, 2 and 2, 3 both give "2,3". The default sort
  // compares as text, which is enough for a name that just has to be the same each time.
  const people = uids.toSorted().join();
  // The request is looked up under its former name as well as the present one.
  const about = [requestName`group ${people}`, formerRequestName(people)];
  const last = findUnsafeRepeat("group/create", about);
  if (last && (await hasFounded(uids, signal))) {
    // Settles the earlier attempt. If it stayed in the journal, a later wish for a second group of
    // the same people would be taken for a repeat and never sent.
    requestJournal.forget(last.once);
    return 0;
  }
  // The signal reaches the search above but not this request, so aborting does not cancel a
  // creation that has begun.
  return toInt(toObject((await askIdempotent("group/create", { groupId: 0, uids, version: 1 }, { about })).data).need_verify);
}

export const addToGroup = (groupId: number, uids: readonly number[]) => ask("group/add", { form: { groupId, uids, version: 1 } });
export const quitGroup = (groupId: number) => ask("group/quit", { form: { groupId } });
