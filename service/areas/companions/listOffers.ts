import type { RequestFields } from "../../../wire/requestSchema";
import { accountRelations } from "../../world/accountRelations";
import type { Account } from "../../world/accounts";
import { cityOf } from "../../world/cityOf";
import { presence } from "../../world/presence";
import { rooms } from "../room/rooms";
import { reputationOf } from "./companions";
import { type CompanionOffer, offersOf } from "./offers";
import { skillCidOfService } from "./services";

/** Ranks companions in rooms first, then those online. */
const nearness = ({ uid }: Account) => (rooms.seenOf(uid) ? 2 : Number(presence.isOnline(uid)));

/** The value by which each list is sorted, the highest first. */
const worths = new Map<string | undefined, (offer: CompanionOffer) => number>([
  ["hot", ({ skill }) => skill.num],
  ["score", ({ who }) => reputationOf(who).scores.reduce((sum, score) => sum + score, 0)],
  ["price", ({ price }) => -price],
]);
const usual = ({ who, skill }: CompanionOffer) => nearness(who) * 1e6 + skill.num;

type Asked = RequestFields["home/list"];

function suits({ who, skill, price, isCheap }: CompanionOffer, { sex, level, pricemin = 0, pricemax, discount }: Asked) {
  return (
    (!sex || who.sex === sex) &&
    (!level || level === "0" || skill._level === level) &&
    price >= pricemin &&
    price < (pricemax || Number.POSITIVE_INFINITY) &&
    (!discount || isCheap)
  );
}

function belongs(offer: CompanionOffer, asked: Asked) {
  if (asked.rank === "price") return offer.isCheap;
  if (asked.rank === "city") return cityOf(offer.who).code === Number(asked.cityCode);
  return asked.rank !== "switch" || suits(offer, asked);
}

/** The companions for a skill, as one of the lists shows them. */
export function listOffers(asked: Asked, me: Account | undefined, platform: string): CompanionOffer[] {
  const worthOf = worths.get(asked.rank === "switch" ? asked.ordering : asked.rank) ?? usual;
  const isStranger = ({ who }: CompanionOffer) => who !== me && !(me && accountRelations.isEitherBlocked(me.uid, who.uid));
  return offersOf(skillCidOfService(asked.cid), platform)
    .filter((offer) => isStranger(offer) && belongs(offer, asked))
    .map((offer) => ({ offer, worth: worthOf(offer) }))
    .sort((a, b) => b.worth - a.worth || a.offer.who.uid - b.offer.who.uid)
    .map(({ offer }) => offer);
}
