import type { CreatedOrder, OfferedSkill } from "../../../../wire/orders";
import type { UntrustedFields } from "../../../../wire/replies";
import type { RequestFields, Serial } from "../../../../wire/requestSchema";
import type { ServiceType } from "../../../../wire/roomManage";
import { Util } from "../../../base/phone/Util";
import { toInt, toItems, toObject, toSerial, toText } from "../../../base/read";
import { askReply } from "../../../base/requests/ask";
import { askIdempotent } from "../../../base/requests/askIdempotent";
import { requestName } from "../../../base/requests/requestName";
import { announceOrderStep } from "../../../kit/orders/ordersApi";
import { readServiceType } from "../../../kit/orders/serviceTypeName";
import { R } from "../R";

/** One way in which a skill is offered, and its price. All sums in whole cents. */
export interface PricedService {
  cid: number;
  type: ServiceType | undefined;
  price: number;
  free: number;
  minPrice: number;
  unit: string;
}

export interface OrderableSkill {
  cid: number;
  name: string;
  ways: [PricedService, ...PricedService[]];
}

export interface OrderGift {
  id: number;
  name: string;
  /** In whole coins. */
  price: number;
}

export interface MeetingPlace {
  id: string;
  name: string;
  address: string;
  location: string;
}

export interface OrderOffer {
  icon: string;
  name: string;
  skills: OrderableSkill[];
  gifts: OrderGift[];
  /** In whole cents. */
  balance: number;
  /** A number of the service that is sent back with the order. Above 0: a first order, which costs less. */
  subsidy: number;
  /** Above 0: the order is paid with gifts. */
  version: number;
  /** The order to start from. If it is still unpaid all its fields are taken over, else only `cid`. */
  earlier: { cid: number; num: number; text: string; begin: number; place: MeetingPlace | undefined } | undefined;
}

function readSkill({ cid, name, _types }: UntrustedFields<OfferedSkill>): OrderableSkill | undefined {
  const [first, ...others] = toItems(_types, (way) => ({
    cid: toInt(way.cid),
    type: readServiceType(way.type),
    price: toInt(way.price),
    free: toInt(way.free),
    minPrice: toInt(way.minPrice),
    unit: toText(way.uint),
  }));
  return first && !Util.unverifiedSkill(cid) ? { cid: toInt(cid), name: toText(name), ways: [first, ...others] } : undefined;
}

function readPlace({ id, name, address, location }: UntrustedFields<MeetingPlace>): MeetingPlace | undefined {
  const place = { id: toText(id), name: toText(name), address: toText(address), location: toText(location) };
  return place.name ? place : undefined;
}

export async function loadOrderOffer(uid: number, orderId: Serial, signal: AbortSignal): Promise<OrderOffer> {
  const query = { uid, order_id: orderId || "0", version: 2 } as const;
  const { data, gift, order, money, subsidy, version } = await askReply("profile/getCertAllow", { query, signal });
  const [who, wallet, earlier] = [toObject(data), toObject(money), toObject(order)];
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
            place: readPlace(toObject(earlier.pointer)),
          }
        : undefined,
  };
}

export interface NewOrder {
  id: Serial;
  /** The sum to pay, in whole cents. -1 if the service has not told it. */
  money: number;
  isPaid: boolean;
}

/** Names the request in the journal. A changed form counts as a new request: an extra unpaid order costs nothing. */
export const orderRequestName = (form: RequestFields["order/create"]) => requestName`order ${JSON.stringify(form)}`;

/** Sends an order. `isGiven`: as a present. */
export async function sendOrder(isGiven: boolean, version: number, form: RequestFields["order/create"]): Promise<NewOrder> {
  const path = isGiven ? "order/send" : "order/create";
  // "0": replaces no earlier order. The name of the request is made from `form`, without this default.
  const sent = { ...form, orderId: form.orderId || "0" } as const;
  const { data } = await announceOrderStep(askIdempotent(path, sent, { about: orderRequestName(form), query: { version } }));
  const { id, money, ispay } = toObject(data) as UntrustedFields<CreatedOrder>;
  if (!toSerial(id)) throw new Error(R.string("operation_failed"));
  return { id: toSerial(id), money: Math.max(-1, toInt(money, -1)), isPaid: toInt(ispay) > 0 };
}
