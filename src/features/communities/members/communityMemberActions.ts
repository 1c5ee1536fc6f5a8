import { System } from "../../../base/phone/System";
import { answerApplicant, type Member, type MemberKey, removeMember, unbanMember } from "../memberApi";
import { R } from "../R";

export interface MemberAction {
  label: string;
  /** Shown in red, so that it is not chosen by mistake. */
  isDestructive?: boolean;
  /** The question that the user confirms before `run`. */
  question?: string;
  run(place: MemberKey): Promise<unknown>;
}

/** What a manager may do with a member, besides muting him. */
export function communityMemberActions({ groupId }: MemberKey, { standing, mayTreat }: Member): MemberAction[] {
  const isFamily = System.isFamily(groupId);
  const ban: MemberAction = {
    label: R.string("add_to_blacklist"),
    isDestructive: true,
    question: R.string(isFamily ? "fleet_tips1" : "add_to_blacklist_notice"),
    run: (place) => removeMember(place, true),
  };
  if (standing === "black" && (mayTreat || !isFamily)) {
    return [{ label: R.string("unblacklist"), question: R.string("are you sure to unblacklist"), run: unbanMember }];
  }
  if (!mayTreat) return [];
  if (standing === "normal") {
    const question = R.string(isFamily ? "are you sure to remove this user" : "move_user_out_notice");
    const label = R.string(isFamily ? "fleet_remove" : "move_out_group");
    return [{ label, question, run: (place) => removeMember(place, false) }, ban];
  }
  if (standing !== "verify") return [];
  return [
    { label: R.string("let_in"), run: (place) => answerApplicant(place, true) },
    { label: R.string("turn_away"), run: (place) => answerApplicant(place, false) },
    ban,
  ];
}
