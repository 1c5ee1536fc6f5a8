import { Util } from "../../../base/phone/Util";
import type { Categories, SkillCategory } from "../certificateApi";
import { R } from "../R";

interface Group {
  cid: number;
  name: string;
  items: SkillCategory[];
}

/** The `cid` of a heading that store reviewers do not see. */
const hidden = 3;

/** Groups the skills by heading. The user's own skills form the first group, and appear only there. */
export function skillGroupsOf({ categories, requested }: Categories): Group[] {
  const held = new Set(requested.filter(({ isHeld }) => isHeld).map(({ cid }) => cid));
  const below = (test: (category: SkillCategory) => boolean) =>
    categories.filter((category) => category.pid > 0 && test(category));
  const own = { cid: 0, name: R.string("already_has_certificate"), items: below(({ cid }) => held.has(cid)) };
  const others = categories
    .filter(({ pid, cid }) => pid === 0 && !(Util.isVerify && cid === hidden))
    .map(({ cid, name }) => ({ cid, name, items: below((one) => one.pid === cid && !held.has(one.cid)) }));
  return held.size ? [own, ...others] : others;
}

/** The state of an application as a text; empty if there is nothing to say. */
export const applicationStateText = (verifyState: number) => R.array("tip_words")[verifyState] ?? "";
