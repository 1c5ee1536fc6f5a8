import { type MemberCard, type MembershipState, membershipStates } from "../../../wire/communities";
import type { UntrustedFields } from "../../../wire/replies";
import { System } from "../../base/phone/System";
import { oneOf, toBool, toInt, toObject, toText } from "../../base/read";
import { ask } from "../../base/requests/ask";

/** Identifies a member of a family or a group. */
export interface MemberKey {
  groupId: number;
  uid: number;
}

export interface Member {
  name: string;
  icon: string;
  standing: MembershipState | undefined;
  /** Whether the user may manage this member. */
  mayTreat: boolean;
  /** The end of the member's mute, in seconds; 0 without one. */
  mutedUntil: number;
}

/** The first part of a request's path. Families and groups have the same requests under different paths. */
const kindOf = (groupId: number) => (System.isFamily(groupId) ? "fleet" : "group");

const readCard = ({ name, icon, isAdmin, forbidden }: UntrustedFields<MemberCard>) => ({
  name: toText(name),
  icon: toText(icon),
  mayTreat: toBool(isAdmin),
  mutedUntil: toInt(forbidden),
});

export async function loadMember({ groupId, uid }: MemberKey, signal: AbortSignal): Promise<Member> {
  const question = { form: { groupId, uid }, signal };
  if (!System.isFamily(groupId)) {
    const card = toObject(await ask("group/user", question));
    // for a group the service tells only whether the member is banned
    return { ...readCard(card), standing: toInt(card.deleted) === 3 ? "black" : "normal" };
  }
  const { state, isSuperAdmin, ...sent } = toObject(await ask("fleet/user", question));
  const card = readCard(sent);
  return { ...card, standing: oneOf(membershipStates, state), mayTreat: card.mayTreat && !toBool(isSuperAdmin) };
}

/** Mutes a member for `duration` minutes; 0 ends the mute. Returns when it ends. */
export async function muteMember({ groupId, uid }: MemberKey, duration: number): Promise<number> {
  return toInt(toObject(await ask(`${kindOf(groupId)}/forbidden`, { form: { groupId, uid, duration } })).forbidden);
}

export const removeMember = ({ groupId, uid }: MemberKey, isBan: boolean) =>
  ask(`${kindOf(groupId)}/remove`, { form: { groupId, uids: uid, deleted: isBan } });

export const unbanMember = (form: MemberKey) => ask(`${kindOf(form.groupId)}/back`, { form: { ...form } });

/** Accepts or rejects an applicant. */
export const answerApplicant = ({ groupId, uid }: MemberKey, isWelcome: boolean) =>
  ask("fleet/verify", { form: { groupId, uid, ok: isWelcome } });
