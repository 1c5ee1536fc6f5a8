import { ageOf } from "../../../wire/age";
import { zodiacSignOf } from "../../../wire/zodiacSignOf";
import { clock } from "../../base/clock";
import { System } from "../../base/phone/System";
import { Util } from "../../base/phone/Util";
import { Job } from "./Job";
import type { Profile } from "./profileApi";
import { R } from "./R";

/** Interests to hide during a store's review. The service sends these names in every language of the app. */
const hiddenInReview = ["叫醒", "声控", "哄睡电台"];

/** Interests, without those hidden in a store's review. Undefined without any, and for official accounts. */
export function shownInterestsOf(uid: number, { interests }: Profile): string[] | undefined {
  if (System.isSystemUser(uid) || !interests.length) return undefined;
  return interests.filter((name) => !Util.isVerify || !hiddenInReview.includes(name));
}

export const verifiedSkillsOf = ({ skills }: Profile) => skills.filter(({ cid }) => !Util.unverifiedSkill(cid));

const states = new Map([
  [1, "account_statue_checking"],
  [2, "account_statue_banned_speak"],
  [3, "account_statue_banned_speak"],
  [1000, "account_statue_pause"],
] as const);

/** Why an account is closed. */
export const accountClosureText = (deleted: number) => R.string(states.get(deleted as 1) ?? "account_statue_banned");

/** The text for the page of a closed account. Only companions are muted or paused, so others get a general one. */
export const closedPageText = ({ deleted, role }: Profile) =>
  role < 2 && deleted !== 1 ? R.string("account_status_reason") : accountClosureText(deleted);

/** "天秤座女，24岁，自由职业，认证电台主播" */
export function personSummaryText({ birthday, sex, job, title, isChecked, certificate }: Profile): string {
  const age = ageOf(birthday, clock.now);
  const gender = sex > 0 ? R.string(sex === 1 ? "male" : "female") : "";
  const who = [zodiacSignOf(birthday, R.array("constellation")), gender]
    .filter(Boolean)
    .join(R.string("between_sign_and_gender"));
  const parts = [who, age > 0 && age + R.string("age"), Job.getLabel(job)];
  return [...parts, (isChecked || title >= 4) && certificate].filter(Boolean).join(R.string("comma"));
}

/** "当前在线 | 杭州" */
export const presenceText = ({ isBusy, isOnline, lastSeen, city }: Profile) =>
  [isBusy ? R.string("busing") : isOnline ? R.string("online_now") : lastSeen, city].filter(Boolean).join(" | ");
