import {
  type OrderGift,
  type OrderInfo,
  type OrderPlace,
  type OrderSide,
  type OrderState,
  type OrderVote,
  orderStates,
} from "../../../wire/orders";
import type { UntrustedFields } from "../../../wire/replies";
import { oneOf, toBool, toInt, toItems, toList, toObject, toSerial, toText } from "../../base/read";
import { readServiceType } from "./serviceTypeName";

/** An order as the user sees it: he sent it, or he serves. Sums in whole cents, times in seconds. */
export type Order = ReturnType<typeof readOrder>;

export const readOrderState = (sent: unknown) => oneOf<OrderState | "unknown">(orderStates, sent, "unknown");

const readPlace = ({ name, address, location }: UntrustedFields<OrderPlace>) => ({
  name: toText(name),
  address: toText(address),
  /** Longitude and latitude, as the other side wrote them. */
  location: toText(location),
});

const readGift = ({ gid, num, price, name }: UntrustedFields<OrderGift>) => ({
  id: toInt(gid),
  num: toInt(num),
  price: toInt(price),
  name: toText(name),
});

const readVote = ({ uid, nstardesc, desc, tags }: UntrustedFields<OrderVote>) => ({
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
    /** Which side the user is on. */
    by,
    buyer: toInt(sent.uid),
    companion: toInt(sent.to),
    state: readOrderState(sent.state),
    /** The state in words. */
    words: toText(sent.stype),
    /** Above 0: it is paid as gifts. */
    version: toInt(sent.version),
    isPaid,
    /** By the user. */
    isRated,
    isRatedByBoth: toInt(sent.isvote) === 1,
    mayRate: toInt(sent.iscomplete) === 2 && isPaid && !isRated,
    money: toInt(sent.money),
    num: toInt(sent.num),
    price: toInt(sent.price),
    /** Of one unit, before anything is taken off. */
    fullPrice: toInt(sent.price_origin),
    /** Taken off the whole. */
    free: toInt(sent.money_subsidy),
    begin: toInt(sent.begin_time),
    text: toText(sent.desc).replace(/^null$/, ""), // so some services keep that nothing was said
    /** "reason:note" */
    reason: toText(sent.cancelReason),
    /** What becomes of its money by itself, and when, or what the house has made of it. */
    outcome: toText(sent.outcome),
    place: place.name ? place : undefined,
    votes: toItems(sent.votes, readVote),
    gifts: toItems(sent._gift, readGift),
    /** What its companion can be praised for, where it is to be rated. */
    praises: toList(sent.tags).map((tag) => toText(tag)),
    /** The way that was ordered. */
    way: toInt(sent.cid),
    type: readServiceType(shown.type),
    skill: { name: toText(shown.pname), icon: toText(shown.icon) },
    unit: toText(category.uint),
    other: { uid: toInt(other.uid), name: toText(other.name), icon: toText(other.icon) },
  };
}
