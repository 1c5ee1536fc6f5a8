import type { OrderableSkill, OrderGift, OrderOffer, PricedService } from "./formApi";

export interface SkillChoice {
  skill: OrderableSkill;
  way: PricedService;
}

/** The choice that a form begins with: the skill `pid`, else the service `cid`, else that of the earlier order. */
export function initialSkillChoice(
  { skills, earlier }: Pick<OrderOffer, "skills" | "earlier">,
  pid = 0,
  cid = 0,
): SkillChoice | undefined {
  if (pid > 0) {
    const skill = skills.find((skill) => skill.cid === pid);
    return skill && { skill, way: skill.ways[0] };
  }
  const wanted = cid || earlier?.cid || skills[0]?.ways[0].cid;
  return skills.flatMap((skill) => skill.ways.map((way) => ({ skill, way }))).find(({ way }) => way.cid === wanted);
}

/** The gifts that can pay for an order: each must be worth at least one unit. */
export const fittingGifts = (gifts: OrderGift[], { price }: PricedService) => gifts.filter((gift) => gift.price >= price / 100);
