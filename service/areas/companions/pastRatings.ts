import type { ServiceType } from "../../../wire/roomManage";
import { accounts } from "../../world/accounts";
import { unixNow } from "../../world/clock";
import { persistentMap } from "../../world/kept";
import { seededRandom } from "../../world/seededRandom";
import { parseBotTexts } from "../../world/texts";
import { praises } from "./praises";
import type { Rating } from "./ratings";
import { skillCidOfService, skillGroupOf } from "./services";
import texts from "./texts/ratings.txt?raw";

/** Invented orders of a simulated companion from before the service's first start. Always the same. */
export interface PastOrders {
  uid: number;
  way: number;
  /** How many orders the companion had for this service. */
  orders: number;
}

/** How orders spread over the types of service. */
const shares: Record<ServiceType, number> = { online: 0.6, text: 0.3, video: 0.07, offline: 0.03 };
export const orderCountForType = (type: ServiceType, all: number) => Math.floor(all * shares[type]);

const said = new Map(parseBotTexts(texts).map(({ name, lines }) => [name, lines.map(({ text }) => text)]));

/** The number of ratings: four of five buyers rate. */
const countOf = ({ orders }: PastOrders) => Math.floor(orders * 0.8);

/** A random number from 0 to 1 costs one star for each threshold that it reaches. */
const losses = [0, 0.75, 0.94, 0.98];

/** Three scores for each rating. */
export function starsOf(past: PastOrders): number[][] {
  const { next } = seededRandom(`stars ${past.uid} ${past.way}`);
  const { next: skill } = seededRandom(`credit ${past.uid}`);
  const goods = [skill(), skill(), skill()].map((good) => 0.55 + 0.4 * good);
  const star = (good: number) => {
    const luck = (next() - good) / (1 - good);
    return 5 - losses.filter((least) => luck >= least).length;
  };
  return Array.from({ length: countOf(past) }, () => goods.map(star));
}

const day = 86_400;
/** When the service first started, in seconds. */
const beginning = persistentMap<string, number>("ratingsBefore");

/** Invented ratings, the newest first. */
export function inventRatings(past: PastOrders): Rating[] {
  const { next, int, pickFrom } = seededRandom(`ratings ${past.uid} ${past.way}`);
  const guests = [...accounts.all.values()].filter(({ simulated, uid }) => simulated && uid !== past.uid);
  const words = [...(said.get(skillGroupOf(skillCidOfService(past.way))?.name ?? "") ?? []), ...(said.get("任何") ?? [])];
  let at = beginning.get("at") ?? beginning.add("at", unixNow());
  let last = "";
  return starsOf(past).map((stars, index) => {
    at -= int(1800, 2 * day);
    const text = next() < 0.85 ? pickFrom(words) : "";
    const isNew = text !== last;
    last = text;
    return {
      oid: -index - 1,
      way: past.way,
      by: pickFrom(guests).uid,
      stars,
      text: isNew ? text : "",
      tags: praises.filter(() => next() < 0.22).slice(0, 3),
      anonymous: next() < 0.12,
      at,
    };
  });
}
