import type { FilterGroup } from "../../../wire/filters";
import { publicApi, ReplyWithExtras } from "../../server/api";
import { findService, skillCidOfService, skillGroupOf, unitOf } from "../companions/services";
import { skillLevels } from "../companions/skills";

type Choice = [name: string, key: number | string | number[]];

/** A group of choices, of which the first is the default. */
const chips = (key: string, name: string, ...choices: Choice[]): FilterGroup => ({
  key,
  name,
  data: choices.map(([name, key]) => ({ name, key })),
  value: [choices[0]?.[1] ?? 0].flat(),
});

const sexes = chips("sex", "性别", ["不限", 0], ["女", 2], ["男", 1]);

/** Price ranges, in cents. */
const prices: Choice[] = [
  ["20以下", [0, 2000]],
  ["20-30", [2000, 3000]],
  ["30-40", [3000, 4000]],
  ["40-50", [4000, 5000]],
  ["50以上", [5000, 0]],
];

const filters = [
  sexes,
  chips("level", "等级", ["不限", 0], ...skillLevels.filter(Boolean).map((level): Choice => [level, level])),
  chips("price", "价格", ["不限", 0], ...prices),
  chips("discount", "优惠", ["不限", 0], ["首单特惠", 1]),
  chips("ordering", "排序", ["综合", "multiple"], ["好评优先", "score"], ["接单最多", "hot"]),
];

publicApi("home/switch", ({ form: { cid } }) => {
  const skill = skillCidOfService(cid);
  const about = { name: findService(cid)?.name ?? "", pname: skillGroupOf(skill)?.name ?? "", unit: unitOf(skill) };
  return new ReplyWithExtras(filters, { cid, ...about });
});

const ages = { min: 18, max: 60 };

publicApi("home/strangerswitch", () => [
  { ...sexes, type: "radio" },
  { key: "age", name: "年龄", type: "range", value: [ages.min, ages.max], data: [], ...ages },
]);
