import { askWhole } from "../../base/ask";
import { toDouble, toInt, toItems, toText } from "../../base/read";
import { Session } from "../../base/Session";

export interface Gift {
  id: number;
  name: string;
  /** In whole cents. */
  price: number;
  isNaming: boolean;
  /** The rank that it belongs to, from 1 on. */
  title: number;
  /** What lies in the user's bag and can be given in place of a bought one. */
  stock: { cid: number; count: number } | undefined;
}

export interface BagItem {
  id: string;
  name: string;
  image: string;
  /** In whole cents. */
  price: number;
  count: number;
}

export interface Offer {
  gifts: Gift[];
  bag: BagItem[];
  /** In whole cents. */
  balance: number;
}

/** What the last sheet showed, and to whom: the next one shows it until the service has answered. */
let last: { uid: number; offer: Offer } | undefined;

export const lastOffer = () => (last?.uid === Session.uid ? last.offer : undefined);

export async function loadOffer(signal?: AbortSignal): Promise<Offer> {
  const { uid } = Session;
  const { data, money, commodities } = await askWhole("room/giftConfig/", { query: { version: 6, type: "room" }, signal });
  const gifts = toItems(data, ({ id, name, price, isnaming, title, cid, cnum, ctype }) => ({
    id: toInt(id),
    name: toText(name),
    price: Math.round(toDouble(price) * 100),
    isNaming: toInt(isnaming) > 0,
    title: toInt(title),
    stock: toInt(cid) > 0 && toText(ctype) === "gift" ? { cid: toInt(cid), count: toInt(cnum) } : undefined,
  }));
  const bag = toItems(commodities, ({ id, name, image, price, num }) => ({
    id: toText(id),
    name: toText(name),
    image: toText(image),
    price: toInt(price),
    count: toInt(num),
  }));
  const offer = { gifts, bag, balance: toInt(money) };
  last = { uid, offer };
  return offer;
}
