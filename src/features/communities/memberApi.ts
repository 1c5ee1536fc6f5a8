import { type MemberCard, type Standing, standings } from "../../../wire/communities";
import { System } from "../../base/phone/System";
import { oneOf, toBool, toInt, toMap, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Somebody in a family or a group. */
export interface Place {
  groupId: number;
  uid: number;
}

export interface Member extends Pick<MemberCard, "name" | "icon"> {
  standing: Standing | undefined;
  /** The viewer may treat him. */
  mayTreat: boolean;
  /** The end of his mute, in seconds; 0 without one. */
  mutedUntil: number;
}

/** Families and groups answer the same questions, each at its own paths. */
const kindOf = (groupId: number) => (System.isFamily(groupId) ? "fleet" : "group");

export async function loadMember({ groupId, uid }: Place, signal: AbortSignal): Promise<Member> {
  const card = toMap(await ask(`${kindOf(groupId)}/user`, { form: { groupId, uid }, signal }));
  const isBanned = toInt(card.deleted) === 3;
  return {
    name: toText(card.name),
    icon: toText(card.icon),
    standing: isBanned ? "black" : oneOf(standings, card.state),
    mayTreat: toBool(card.isAdmin) && !toBool(card.isSuperAdmin),
    mutedUntil: toInt(card.forbidden),
  };
}

/** For so many minutes; 0 gives him his word back. Tells when it ends. */
export async function mute({ groupId, uid }: Place, duration: number): Promise<number> {
  return toInt(toMap(await ask(`${kindOf(groupId)}/forbidden`, { form: { groupId, uid, duration } })).forbidden);
}

export const remove = ({ groupId, uid }: Place, isBan: boolean) =>
  ask(`${kindOf(groupId)}/remove`, { form: { groupId, uids: uid, deleted: isBan } });

export const release = (form: Place) => ask(`${kindOf(form.groupId)}/back`, { form: { ...form } });

/** Lets an applicant in, or not. */
export const answer = ({ groupId, uid }: Place, isWelcome: boolean) =>
  ask("fleet/verify", { form: { groupId, uid, ok: isWelcome } });
