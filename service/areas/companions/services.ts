import type { Category, ServiceEntry, ServiceType } from "../../../wire/roomManage";
import { skills } from "./skills";

/** The types of service. The last digit of a service's number is the place in this list, and the digits before are the skill. */
const ways: ServiceType[] = ["text", "video", "online", "offline"];

interface Group {
  /** The group's number among the headings of `qualifications`. */
  cid: number;
  name: string;
  skills: number[];
  ways: ServiceType[];
  /** The unit of an order. */
  unit: string;
}
export const skillGroups: Group[] = [
  { cid: 2, name: "游戏", skills: [2, 6, 5, 4], ways: ["text", "online", "offline"], unit: "局" },
  { cid: 3, name: "声音", skills: [1, 3, 7, 8], ways: ["text", "video", "online"], unit: "半小时" },
];

const nameOf = (skill: number) => skills.get(skill)?.name ?? "";
export const skillCidOfService = (service: number) => Math.floor(service / 10);

export const skillCategories: { name: string; data: Category[] }[] = skillGroups.map((group) => ({
  name: group.name,
  data: group.skills.map((cid) => ({ cid, name: nameOf(cid), icon: `skill/${cid}.webp` })),
}));

export const skillGroupOf = (skill: number) => skillGroups.find(({ skills }) => skills.includes(skill));
export const unitOf = (skill: number) => skillGroupOf(skill)?.unit ?? "";

export const servicesFor = (skill: number): ServiceEntry[] =>
  (skillGroupOf(skill)?.ways ?? []).map((type) => ({
    cid: skill * 10 + ways.indexOf(type) + 1,
    name: nameOf(skill),
    type,
  }));

export const findService = (service: number) => servicesFor(skillCidOfService(service)).find(({ cid }) => cid === service);
