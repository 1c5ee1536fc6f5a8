import type { Account } from "./accounts";
import { seededRandom } from "./seededRandom";

/** Cities with their telephone area codes, as numbers. The last entry stands for people who name none. */
const cities: [code: number, name: string][] = [
  [10, "北京"],
  [21, "上海"],
  [20, "广州"],
  [755, "深圳"],
  [571, "杭州"],
  [25, "南京"],
  [27, "武汉"],
  [28, "成都"],
  [23, "重庆"],
  [29, "西安"],
  [0, ""],
];

/** The city of a simulated person, if he gives one. Real users have none. */
export function cityOf({ uid, simulated }: Account) {
  const [code, name] = simulated ? seededRandom(`city ${uid}`).pickFrom(cities) : [0, ""];
  return { code, name };
}
