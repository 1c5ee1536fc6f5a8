import type { ServiceType } from "../../../wire/roomManage";
import type { SkillPage, SkillServiceOption } from "../../../wire/skills";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { cityOf } from "../../world/cityOf";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { presenceOf, uidUnlessBlocked } from "../room/presenceOf";
import { rooms } from "../room/rooms";
import { type CompanionSkill, findServiceOption, offeredSkillsOf, type ServiceOption } from "./companionSkills";
import { unitCostOf } from "./prices";
import { averageStars, ratingSumFor } from "./ratingSums";
import { orderTallyFor } from "./ratings";
import { unitOf } from "./services";
import { skills } from "./skills";

/** The sequence of the services on the page. The first one that the companion offers is selected. */
const order: ServiceType[] = ["online", "text", "video", "offline"];

/** The id of a companion's service, which contains his uid and the service's number. */
const wayId = (uid: number, way: number) => uid * 100 + way;

export function requireServiceOption(id: number): { who: Account; way: ServiceOption } {
  const who = accounts.get(Math.floor(id / 100));
  const way = who && findServiceOption(who, id % 100);
  if (!way) throw new Refusal("对方暂不提供这项技能");
  return { who, way };
}

export function requireOfferedSkill(who: Account | undefined, skill: number): { who: Account; craft: CompanionSkill } {
  const craft = who && !isClosed(who) && offeredSkillsOf(who).find(({ cid }) => cid === skill);
  if (!craft) throw new Refusal("对方暂不提供这项技能");
  return { who, craft };
}

function sentWays(who: Account, { cid: skill, ways }: CompanionSkill, platform: string): SkillServiceOption[] {
  const priced = ways.map((way) => ({ ...way, cost: unitCostOf(who, way.price, platform) }));
  const lowest = Math.min(...priced.map(({ cost }) => cost));
  return priced
    .toSorted((a, b) => order.indexOf(a.type) - order.indexOf(b.type))
    .map(({ cid, type, cost, past = 0 }) => ({
      id: numberToSerial(wayId(who.uid, cid)),
      cid: `${cid}`,
      type,
      num: `${past + orderTallyFor(who, undefined, cid).done}`,
      _price: cost,
      uint: unitOf(skill),
      cheap: Number(cost === lowest && priced.some((way) => way.cost > lowest)),
    }));
}

export function skillPage(
  { who, craft }: ReturnType<typeof requireOfferedSkill>,
  me: Account | undefined,
  platform: string,
): SkillPage {
  const { uid, name, icon } = who;
  const { cid: pid, level, photos, voice, description, tags } = craft;
  const ways = sentWays(who, craft, platform);
  const present = uidUnlessBlocked(me, uid);
  const scores = averageStars(ratingSumFor(who, pid));
  return {
    uid,
    name,
    icon,
    pid,
    photos,
    skills: ways,
    ...presenceOf(present),
    id: ways[0]?.id ?? "",
    cid: Number(ways[0]?.cid ?? 0),
    skill: {
      level,
      audio: voice,
      description,
      tags: tags.map((title) => ({ title })),
      score: Math.round((10 * scores.reduce((sum, score) => sum + score, 0)) / 3) / 10,
    },
    skill_category: { name: skills.get(pid)?.name ?? "", icon: `skill/${pid}.webp` },
    city: cityOf(who).name,
    position: "",
    roomId: rooms.seenOf(present)?.config.rid ?? 0,
  };
}
