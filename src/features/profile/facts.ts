import { System, Util } from "../../base/System";
import type { Profile } from "./profileApi";
import { R } from "./R";

const year = 365 * 86_400_000;

/** In whole years of 365 days, from "1999-12-31"; 0 where no birthday is told. */
export function ageOf(birthday: string, now = Date.now()): number {
  const [, ...parts] = /^(\d+)-(\d+)-(\d+)/.exec(birthday) ?? [];
  const [born = 0, month = 1, day = 1] = parts.map(Number);
  return born ? Math.max(0, Math.floor((now - new Date(born, month - 1, day).getTime()) / year)) : 0;
}

/** What somebody likes, as far as a store that reviews this build may read it. The house's own accounts like nothing. */
export function interestsOf(uid: number, { interests }: Profile): string[] {
  const hidden = Util.isVerify ? [R.string("wake_up"), R.string("voice_actor"), R.string("sleepy_radio")] : [];
  return System.isSystemUser(uid) ? [] : interests.filter((name) => !hidden.includes(name));
}

export const skillsOf = ({ skills }: Profile) => skills.filter(({ cid }) => !Util.unverifiedSkill(cid));

const states = new Map([
  [1, "account_statue_checking"],
  [2, "account_statue_banned_speak"],
  [3, "account_statue_banned_speak"],
  [1000, "account_statue_pause"],
] as const);

/** Why an account is closed. Muted and pausing companions are told of as such. */
export const closedText = (deleted: number) => R.string(states.get(deleted as 1) ?? "account_statue_banned");
