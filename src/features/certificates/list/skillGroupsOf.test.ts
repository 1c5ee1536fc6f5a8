/*
 * Checks how skills are grouped and which text belongs to a state, using a small made-up list.
 * Groups are compared as short strings, so that order and content are tested together.
 */
import { expect, test } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import type { Categories } from "../certificateApi";
import { applicationStateText, skillGroupsOf } from "./skillGroupsOf";

await Config.init();

const category = (cid: number, pid: number) => ({ cid, pid, name: `${cid}` });
/**
 * Headings have the `pid` 0. Skill 99 lies under 98, which is not in the list, so it must not
 * appear.
 */
const list = {
  categories: [category(2, 0), category(21, 2), category(22, 2), category(3, 0), category(31, 3), category(99, 98)],
  requested: [],
} as unknown as Categories;
const held = { ...list, requested: [{ cid: 22, isHeld: true, verifyState: 2 }] };
/**
 * Turns a group into its name followed by the ids of its skills, such as "2 21 22".
 */
const seen = (list: Categories) => skillGroupsOf(list).map(({ name, items }) => [name, ...items.map(({ cid }) => cid)].join(" "));

test("skills that the user has come first and only there, and store reviewers do not see all", () => {
  Util.isVerify = false;
  expect(seen(list)).toEqual(["2 21 22", "3 31"]);
  expect(seen(held)).toEqual(["已有资质 22", "2 21", "3 31"]);
  // A global flag, therefore set explicitly before the calls that depend on it. Heading 3 now
  // disappears together with its skill 31.
  Util.isVerify = true;
  expect(seen(held)).toEqual(["已有资质 22", "2 21"]);
  expect([-1, 0, 1, 2, 3].map(applicationStateText)).toEqual(["", "审核中", "不通过", "", "免审核"]);
});
