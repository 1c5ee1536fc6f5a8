import type { CreatedOrder, OfferedSkill } from "../../../../wire/orders";
import type { Questions, Serial } from "../../../../wire/questions";
import type { Fields } from "../../../../wire/replies";
import type { ServiceType } from "../../../../wire/roomManage";
import { Util } from "../../../base/phone/Util";
import { toInt, toItems, toMap, toSerial, toText } from "../../../base/read";
import { askWhole } from "../../../base/requests/ask";
import { askOnce } from "../../../base/requests/askOnce";
import { named } from "../../../base/requests/named";
import { orderStep } from "../../../kit/orders/ordersApi";
import { readWay } from "../../../kit/orders/wayName";
import { R } from "../R";

/** How a skill is served, and what it costs. All sums in whole cents. */
export interface Way {
  cid: number;
  type: ServiceType | undefined;
  price: number;
  free: number;
  minPrice: number;
  unit: string;
}

export interface Skill {
  cid: number;
  name: string;
  /** At least one. */
  ways: [Way, ...Way[]];
}

export interface Gift {
  id: number;
  name: string;
  /** In whole coins. */
  price: number;
}

export interface Place {
  id: string;
  name: string;
  address: string;
  location: string;
}

export interface Offer {
  icon: string;
  name: string;
  skills: Skill[];
  gifts: Gift[];
  /** In whole cents. */
  balance: number;
  /** The service's own number, which an order brings back. Above 0: it is a first order, and costs less. */
  subsidy: number;
  /** Above 0: the order is paid as gifts. */
  version: number;
  /** An order of before. Only of one that is opened again, to be paid, all counts. */
  earlier: { cid: number; num: number; text: string; begin: number; place: Place | undefined } | undefined;
}

function readSkill({ cid, name, _types }: Fields<OfferedSkill>): Skill | undefined {
  const [first, ...others] = toItems(_types, (way) => ({
    cid: toInt(way.cid),
    type: readWay(way.type),
    price: toInt(way.price),
    free: toInt(way.free),
    minPrice: toInt(way.minPrice),
    unit: toText(way.uint),
  }));
  return first && !Util.unverifiedSkill(cid) ? { cid: toInt(cid), name: toText(name), ways: [first, ...others] } : undefined;
}

function readPlace({ id, name, address, location }: Fields<Place>): Place | undefined {
  const place = { id: toText(id), name: toText(name), address: toText(address), location: toText(location) };
  return place.name ? place : undefined;
}

export async function loadOrderOffer(uid: number, orderId: Serial, signal: AbortSignal): Promise<Offer> {
  const query = { uid, order_id: orderId || "0", version: 2 } as const;
  const { data, gift, order, money, subsidy, version } = await askWhole("profile/getCertAllow", { query, signal });
  const [who, wallet, earlier] = [toMap(data), toMap(money), toMap(order)];
  return {
    icon: toText(who.icon),
    name: toText(who.name),
    skills: toItems(who.skill, readSkill),
    gifts: toItems(gift, ({ id, name, price }) => ({ id: toInt(id), name: toText(name), price: toInt(price) })),
    balance: toInt(wallet.money) + toInt(wallet.money_order),
    subsidy: toInt(subsidy),
    version: toInt(version),
    earlier:
      toInt(earlier.cid) > 0
        ? {
            cid: toInt(earlier.cid),
            num: Math.max(1, toInt(earlier.num)),
            text: toText(earlier.desc),
            begin: toInt(earlier.begin_time),
            place: readPlace(toMap(earlier.pointer)),
          }
        : undefined,
  };
}

export interface Created {
  id: Serial;
  /** What is to be paid, in whole cents. */
  money: number;
  isPaid: boolean;
}

/** Until it is paid, one too many costs nothing. */
export const orderTryName = (form: Questions["order/create"]) => named`order ${JSON.stringify(form)}`;

/** `isGiven`: as a present. */
export async function sendOrder(isGiven: boolean, version: number, form: Questions["order/create"]): Promise<Created> {
  const path = isGiven ? "order/send" : "order/create";
  const sent = { ...form, orderId: form.orderId || "0" } as const; // the try keeps the name of the form without it
  const { data } = await orderStep(askOnce(path, sent, { about: orderTryName(form), query: { version } }));
  const { id, money, ispay } = toMap(data) as Fields<CreatedOrder>;
  if (!toSerial(id)) throw new Error(R.string("operation_failed"));
  return { id: toSerial(id), money: toInt(money), isPaid: toInt(ispay) > 0 };
}
