import { type GiftOffer, giftPaymentItems } from "../../../wire/gifts";
import type { UnknownFields } from "../../../wire/replies";
import { eventCenter } from "../../base/events";
import { oneOf, toDouble, toInt, toItems, toObject, toText } from "../../base/read";
import { askReply } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { type BagItem, readBagItem } from "../../kit/bag/BagItem";
import { readKeyCoupons } from "../../kit/bag/readKeyCoupons";
import type { GiftSheetArgs } from "./register";

/** An item in the user's bag that pays for a gift: the gift itself, the key of a box, or a coupon. */
export interface BagStock {
  cid: number;
  count: number;
  type: (typeof giftPaymentItems)[number];
  /** The value of a coupon, in whole cents. */
  off: number;
  /** Whether the coupon is only for users who have never paid. */
  onlyNew: boolean;
  /** Whether an `onlyNew` coupon can also be used with the balance. */
  isOpen: boolean;
}

export interface Gift {
  id: number;
  name: string;
  /** In whole cents. */
  price: number;
  isNaming: boolean;
  /** The noble title that the gift belongs to, from 1 on; 0 if none. */
  title: number;
  stock: BagStock | undefined;
}

export interface GiftSheetData {
  gifts: Gift[];
  bag: BagItem[];
  /** In whole cents. */
  balance: number;
  keyCoupons: ReturnType<typeof readKeyCoupons>;
  /** The gifts that are boxes, with the picture of their best prize. */
  boxes: Map<number, string>;
  /** The data for the bar that is shown when a piece of a prize is selected. */
  pieces: Record<string, unknown>;
}

type Scene = GiftSheetArgs["scene"];

/** The data of the last sheet of each kind, which the next one shows until the service has responded. */
const last = new Map<Scene, GiftSheetData>();
eventCenter.addPermanentListener("event.logout", () => last.clear());
eventCenter.addPermanentListener("event.login", ({ origin, now }) => origin !== now && last.clear());

export const cachedGiftOffer = (scene: Scene) => last.get(scene);

function readStock(offer: UnknownFields<GiftOffer>): BagStock | undefined {
  const type = oneOf(giftPaymentItems, offer.ctype);
  const [cid, count] = [toInt(offer.cid), toInt(offer.cnum)];
  if (!type || cid <= 0 || count <= 0) return undefined;
  const [off, onlyNew, isOpen] = [toInt(offer.duction_money), toInt(offer.only_newpay) > 0, toInt(offer.state) > 0];
  return { cid, count, type, off, onlyNew, isOpen };
}

const readGift = (offer: UnknownFields<GiftOffer>, scene: Scene): Gift => ({
  id: toInt(offer.id),
  name: toText(offer.name),
  price: Math.round(toDouble(offer.price) * 100),
  isNaming: toInt(offer.isnaming) > 0,
  title: toInt(offer.title),
  stock: scene === "order" ? undefined : readStock(offer), // items of the bag cannot pay for an order
});

const queries = {
  room: { version: 6, type: "room" },
  private: { version: 6, type: "chat" },
  order: { version: 3, type: "order", display: "order" },
} as const;

/** Loads the offer. Missing fields stay as in `before`, which the same open sheet has loaded. */
export async function loadGiftOffer(scene: Scene, signal?: AbortSignal, before?: GiftSheetData): Promise<GiftSheetData> {
  const { uid } = Session;
  const reply = await askReply("room/giftConfig/", { query: queries[scene], signal });
  const nothing = { bag: [], keyCoupons: new Map(), boxes: new Map(), pieces: {} };
  const sent = {
    gifts: toItems(reply.data, (gift) => readGift(gift, scene)),
    balance: toInt(reply.money) + (scene === "order" ? toInt(reply.money_order) : 0),
    ...(Array.isArray(reply.commodities) && { bag: toItems(reply.commodities, readBagItem) }),
    ...(reply.keyCoupons && { keyCoupons: readKeyCoupons(reply.keyCoupons) }),
    ...(Array.isArray(reply.globalBox) && {
      boxes: new Map(toItems(reply.globalBox, ({ gid, image }) => [toInt(gid), toText(image)] as const)),
    }),
    ...(reply.globalPiece && { pieces: toObject(reply.globalPiece as unknown) }),
  };
  if (uid === Session.uid) last.set(scene, { ...nothing, ...sent }); // another account may have logged in meanwhile
  return { ...nothing, ...before, ...sent };
}
