import { maxPraises, maxRatingLength, type OrderSide } from "../../../wire/orders";
import { cleanUserText } from "../../world/cleanUserText";
import { Refusal } from "../../world/Refusal";
import { sendCommand } from "../chat/messages";
import { praises } from "../companions/praises";
import { meanScore, type Rating, rateCompanion } from "../companions/ratings";
import { mayRate } from "./infoOf";
import { type Order, saveOrder } from "./orders";
import { tellInChat } from "./tellInChat";

/** Rates an order for one side. Ratings of companions are public. */
export function rateOrder(order: Order, by: OrderSide, said: Pick<Rating, "stars" | "text" | "tags" | "anonymous">) {
  if (!mayRate(order, by)) throw new Refusal("该邀约已评价");
  const { stars, anonymous } = said;
  if (stars.length !== 3 || !stars.every((star) => Number.isInteger(star) && star >= 1 && star <= 5)) {
    throw new Refusal("请对该次邀约评分");
  }
  const tags = by === "buyer" ? praises.filter((tag) => said.tags.includes(tag)).slice(0, maxPraises) : [];
  const text = cleanUserText(said.text, maxRatingLength);
  const { id, buyer, companion, way, votes, num, money } = order;
  if (by === "buyer") rateCompanion(companion, { oid: id, way, by: buyer, stars, text, tags, anonymous, paid: { num, money } });
  const other = by === "buyer" ? companion : buyer;
  const rated = saveOrder({ ...order, votes: { ...votes, [by]: { stars, text, tags, anonymous } } });
  if (!anonymous) tellInChat(rated, { by, stars: meanScore(stars) });
  const isSecret = by === "buyer" && anonymous; // the time of the update would give away who wrote the rating
  if (!isSecret) sendCommand(other, "order.state", {}); // the rater's own phone knows already
}
