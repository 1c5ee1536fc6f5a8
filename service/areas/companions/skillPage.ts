import type { ServiceType } from "../../../wire/roomManage";
import type { SkillPage, SkillRating, SkillRatings, SkillWay } from "../../../wire/skills";
import { type Account, accounts, isClosed } from "../../world/accounts";
import { cityOf } from "../../world/cities";
import { Refusal } from "../../world/Refusal";
import { findOrder } from "../orders/orders";
import { presenceOf, uidFor } from "../profile/presenceOf";
import { rooms } from "../room/rooms";
import { type Craft, craftsOf, findWay, type Way } from "./crafts";
import { ratingsBefore } from "./pastRatings";
import { meansIn, pastOf, sumFor } from "./ratingSums";
import { type Rating, ratingsOf, starsIn, tallyFor } from "./ratings";
import { skillOf, unitOf } from "./services";
import { skills } from "./skills";

/** As a page shows them. What most people order comes first, and is chosen at first. */
const order: ServiceType[] = ["online", "text", "video", "offline"];

/** A way of one companion, in one number. */
const wayId = (uid: number, way: number) => uid * 100 + way;

export function craftOf(who: Account | undefined, skill: number): { who: Account; craft: Craft } {
  const craft = who && !isClosed(who) && craftsOf(who).find(({ cid }) => cid === skill);
  if (!craft) throw new Refusal("对方暂不提供这项技能");
  return { who, craft };
}

function sentWays(who: Account, ways: Way[]): SkillWay[] {
  const least = Math.min(...ways.map(({ price, free }) => price - free));
  return ways
    .toSorted((a, b) => order.indexOf(a.type) - order.indexOf(b.type))
    .map(({ cid, type, price, free, past = 0 }) => ({
      id: `${wayId(who.uid, cid)}`,
      cid: `${cid}`,
      type,
      num: `${past + tallyFor(who, undefined, cid).done}`,
      cheap: Number(ways.length > 1 && price - free === least),
    }));
}

export function skillPage({ who, craft }: ReturnType<typeof craftOf>, me: Account | undefined): SkillPage {
  const { uid, name, icon } = who;
  const { cid: pid, level, photos, voice, description, tags } = craft;
  const ways = sentWays(who, craft.ways);
  const present = uidFor(me, uid);
  const scores = meansIn(sumFor(who, pid));
  return {
    ...{ uid, name, icon, pid, photos, skills: ways },
    ...presenceOf(present),
    ...{ id: Number(ways[0]?.id ?? 0), cid: Number(ways[0]?.cid ?? 0) },
    skill: {
      ...{ level, audio: voice, description, tags: tags.map((title) => ({ title })) },
      score: Math.round((10 * scores.reduce((sum, score) => sum + score, 0)) / 3) / 10,
    },
    skill_category: { name: skills.get(pid)?.name ?? "" },
    city: cityOf(who).name,
    position: "",
    roomId: rooms.seenOf(present)?.config.rid ?? 0,
  };
}

const nobody = { uid: 0, name: "", icon: "" };

/** Its companion knows who gave which order: the order's number would name whoever wants no name. */
function sentRating(id: number, { oid, way, by, stars, text, tags, anonymous, at }: Rating, { price }: Way): SkillRating {
  const { uid, name, icon } = (!anonymous && accounts.get(by)) || nobody;
  const { num, money } = findOrder(oid) ?? { num: 1, money: price };
  return {
    ...{ id: `${id}`, uid: `${uid}`, name, icon, star: `${starsIn(stars)}`, nstardesc: stars.join(), desc: text, tags },
    ...{ dateline: `${at}`, ordernum: `${num}`, orderprice: `${price}`, orderuint: unitOf(skillOf(way)), money },
  };
}

const most = 500;

/** What was said of one way. */
export function ratingsBy(id: number): SkillRatings {
  const [who, cid] = [accounts.get(Math.floor(id / 100)), id % 100];
  const way = who && findWay(who, cid);
  if (!way) throw new Refusal("对方暂不提供这项技能");
  const ratings = [...ratingsOf(who, cid, undefined, most), ...ratingsBefore(pastOf(who, way))];
  const counts = new Map<string, number>();
  for (const tag of ratings.flatMap(({ tags }) => tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1);
  return {
    tagNum: ratings.length,
    tagData: ratings.slice(0, most).map((rating, index) => sentRating(ratings.length - index, rating, way)),
    tagHead: [...counts].map(([tag, num]) => ({ tag, num })).sort((a, b) => b.num - a.num),
  };
}
