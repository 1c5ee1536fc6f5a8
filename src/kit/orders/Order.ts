import {
  type OrderGift,
  type OrderInfo,
  type OrderPlace,
  type OrderRating,
  type OrderSide,
  type OrderState,
  orderStates,
} from "../../../wire/orders";
import type { UntrustedFields } from "../../../wire/replies";
import { oneOf, toBool, toInt, toItems, toList, toObject, toSerial, toText } from "../../base/read";
import { readServiceType } from "./serviceTypeName";

/** An order as read for the user, who is its buyer or companion. Sums in whole cents, times in seconds. */
export type Order = ReturnType<typeof readOrder>;

export const readOrderState = (sent: unknown) => oneOf<OrderState | "unknown">(orderStates, sent, "unknown");

const readPlace = ({ name, address, location }: UntrustedFields<OrderPlace>) => ({
  name: toText(name),
  address: toText(address),
  /** Longitude and latitude, as the other side sent them. */
  location: toText(location),
});

const readGift = ({ gid, num, price, name }: UntrustedFields<OrderGift>) => ({
  id: toInt(gid),
  num: toInt(num),
  price: toInt(price),
  name: toText(name),
});

const readVote = ({ uid, nstardesc, desc, tags }: UntrustedFields<OrderRating>) => ({
  uid: toInt(uid),
  stars: toText(nstardesc)
    .split(",")
    .map((star) => toInt(star)),
  text: toText(desc),
  tags: toList(tags).map((tag) => toText(tag)),
});

const voters: Record<number, readonly string[]> = { 1: ["buyer", "companion"], 2: ["buyer"], 3: ["companion"] };

export function readOrder(sent: UntrustedFields<OrderInfo>) {
  const [shown, category, other] = [toObject(sent._display), toObject(sent.cateData), toObject(sent.toProfile)];
  const place = readPlace(toObject(sent.addr));
  const by: OrderSide = toBool(sent.isGod) ? "companion" : "buyer";
  const isPaid = toInt(sent.ispay) > 0;
  const isRated = voters[toInt(sent.isvote)]?.includes(by) ?? false;
  return {
    id: toSerial(sent.id),
    /** Whether the user is the buyer or the companion. */
    by,
    buyer: toInt(sent.uid),
    companion: toInt(sent.to),
    state: readOrderState(sent.state),
    /** The state as text. */
    words: toText(sent.stype),
    /** How the order is paid. 0: by the unit. Above 0: as gifts. */
    version: toInt(sent.version),
    isPaid,
    /** Whether the user has rated the order. */
    isRated,
    isRatedByBoth: toInt(sent.isvote) === 1,
    mayRate: toInt(sent.iscomplete) === 2 && isPaid && !isRated,
    money: toInt(sent.money),
    /** Whether the order costs nothing. False if `money` is missing or unreadable. */
    isFree: toInt(sent.money, -1) === 0,
    num: toInt(sent.num),
    price: toInt(sent.price),
    /** Price of one unit before any discount. */
    fullPrice: toInt(sent.price_origin),
    /** Discount on the whole order. */
    free: toInt(sent.money_subsidy),
    begin: toInt(sent.begin_time),
    text: toText(sent.desc).replace(/^null$/, ""), // some services store this for an empty text
    /** "reason:note" */
    reason: toText(sent.cancelReason),
    /** What happens to the money automatically, and when, or how an appeal was decided. */
    outcome: toText(sent.outcome),
    place: place.name ? place : undefined,
    votes: toItems(sent.votes, readVote),
    gifts: toItems(sent._gift, readGift),
    /** The strengths to choose from in a rating. */
    praises: toList(sent.tags).map((tag) => toText(tag)),
    /** Id of the service type that was ordered. */
    way: toInt(sent.cid),
    type: readServiceType(shown.type),
    skill: { name: toText(shown.pname), icon: toText(shown.icon) },
    unit: toText(category.uint),
    other: { uid: toInt(other.uid), name: toText(other.name), icon: toText(other.icon) },
  };
}
