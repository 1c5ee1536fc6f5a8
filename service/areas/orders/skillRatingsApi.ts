import type { SkillRating, SkillRatings } from "../../../wire/skills";
import { publicApi } from "../../server/api";
import { accounts } from "../../world/accounts";
import { serialToNumber } from "../../world/serials";
import type { ServiceOption } from "../companions/companionSkills";
import { inventRatings } from "../companions/pastRatings";
import { pastOrdersOf } from "../companions/ratingSums";
import { meanScore, type Rating, ratingsOf } from "../companions/ratings";
import { skillCidOfService, unitOf } from "../companions/services";
import { requireServiceOption } from "../companions/skillPage";
import { findOrder } from "./orders";

const nobody = { uid: 0, name: "", icon: "" };

/** Builds a public rating, without the order's number: the companion would recognise an anonymous buyer by it. */
function sentRating({ oid, way, by, stars, text, tags, anonymous, at, paid }: Rating, { price }: ServiceOption): SkillRating {
  const { uid, name, icon } = (!anonymous && accounts.get(by)) || nobody;
  // Reads the order only for old ratings, which lack `paid`. Hundreds of orders would block other requests.
  const order = paid ?? (oid > 0 ? findOrder(oid) : undefined);
  const { num, money } = order ?? { num: 1, money: price };
  return {
    uid: `${uid}`,
    name,
    icon,
    star: `${meanScore(stars)}`,
    nstardesc: stars.join(),
    desc: text,
    tags,
    dateline: `${at}`,
    ordernum: `${num}`,
    orderprice: `${price}`,
    orderuint: unitOf(skillCidOfService(way)),
    money,
  };
}

const maxRatings = 500;

/** The ratings of one service of a companion. */
function ratingsBy(id: number): SkillRatings {
  const { who, way } = requireServiceOption(id);
  const ratings = [...ratingsOf(who, way.cid, undefined, maxRatings), ...inventRatings(pastOrdersOf(who, way))];
  const counts = new Map<string, number>();
  for (const tag of ratings.flatMap(({ tags }) => tags)) counts.set(tag, (counts.get(tag) ?? 0) + 1);
  return {
    tagNum: ratings.length,
    tagData: ratings.slice(0, maxRatings).map((rating) => sentRating(rating, way)),
    tagHead: [...counts].map(([tag, num]) => ({ tag, num })).sort((a, b) => b.num - a.num),
  };
}

publicApi("order/getSkillVote", ({ form }) => ratingsBy(serialToNumber(form.id)));
