/*
 * Turns the stacks in a user's bag into the entries that the mall and the gift sheet list, and
 * answers the calls that use, wear, open, give or exchange things from it. Both lists share the
 * same sorting and the same basic entry, and each adds its own fields. Calls that name a stack
 * carry its serial, which is turned back into the stored id first. Except for wearing, the calls
 * do their work inside `once`.
 */
import type { BagEntry, GiftBagEntry, MallBagEntry } from "../../../wire/gifts";
import { api } from "../../server/api";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { type BagStack, bagOf, countInBag, requireBagStack, requireCommodity, setThingWorn } from "../bag/bags";
import { rooms } from "../room/rooms";
import { refreshSeatLook } from "../room/seats";
import { exchangePieces, openBoxes } from "./boxes";
import { parseGiftCount } from "./gifts";
import { bestPrizeOf, boxCid, boxGradeOf, boxKeyCid } from "./luck";
import { giveThing, redeemThing } from "./using";

/**
 * In seconds, like a stack's `until`.
 */
const day = 86_400;

/** The fields of a box or key: its best prize, the key's price, and how many of both the user has. */
function pairOf(uid: number, cid: number) {
  const grade = boxGradeOf(cid);
  // Things without a grade have no pair, and `giftBagOf` then spreads undefined, which adds no
  // fields.
  if (!grade) return undefined;
  return {
    giftImage: `static/gift/${bestPrizeOf(grade)}.png`,
    keyPrice: requireCommodity(boxKeyCid(grade)).price / 100,
    boxNum: countInBag(uid, boxCid(grade)),
    keyNum: countInBag(uid, boxKeyCid(grade)),
  };
}

function entryOf({ id, cid, num, until, used, worn }: BagStack): BagEntry {
  const { type, name, image, price, days, renews, coupon, extName } = requireCommodity(cid);
  return {
    id: numberToSerial(id),
    cid,
    type,
    name,
    image,
    num,
    price,
    period: days,
    period_end: until,
    used: Number(used),
    in_use: Number(worn),
    is_continue: Number(renews),
    ext_name: extName,
    coupon_type: coupon?.type ?? "",
    only_newpay: Number(coupon?.onlyNew ?? false),
    duction_money: coupon?.off ?? 0,
  };
}

// biome-ignore format: a list to read
const order: BagEntry["type"][] = ["box", "key", "gift", "coupon", "title", "exp", "header", "mounts", "defend", "radio-defend", "piece"];

/**
 * A type that is missing from `order` gets -1 and sorts before the boxes, and the compiler doesn't
 * report the gap.
 */
const placeOf = ({ cid }: BagStack) => order.indexOf(requireCommodity(cid).type);

const inOrder = (me: Account) => bagOf(me.uid).sort((a, b) => placeOf(a) - placeOf(b) || a.cid - b.cid);

export const mallBagOf = (me: Account): MallBagEntry[] =>
  inOrder(me).map((held) => {
    const { type, days } = requireCommodity(held.cid);
    // A coupon's start is counted back from its end: with 7 days and an `until` of 1,000,000 it is
    // 1,000,000 - 604,800 = 395,200. Coupons without an end, and other things, get 0.
    return { ...entryOf(held), dateline: type === "coupon" && held.until ? held.until - days * day : 0 };
  });

export const giftBagOf = (me: Account): GiftBagEntry[] =>
  inOrder(me).map((held) => {
    const { cid, num } = held;
    const pair = pairOf(me.uid, cid);
    // How many can be used in one go. A key is of use only with a box, so 5 keys and 2 boxes give
    // 2; types that aren't listed here give 1.
    const atOnce: Partial<Record<string, number>> = { exp: num, box: num, key: Math.min(num, pair?.boxNum ?? 0) };
    return { ...entryOf(held), maxNum: atOnce[requireCommodity(cid).type] ?? 1, ...pair };
  });

/** Shows the user's new look to the others in the room. */
function show(me: Account) {
  const room = rooms.of(me.uid);
  if (room) refreshSeatLook(room, me);
}

api("account/use", ({ me, form, once }) => {
  once(() => redeemThing(me, serialToNumber(form.id), parseGiftCount(form.num)));
  // Comes after the redeeming, so that the room gets the look as it is then.
  show(me);
});

api("account/header", ({ me, form }) => {
  // Any `op` other than "on" takes the thing off.
  setThingWorn(me.uid, requireBagStack(me.uid, serialToNumber(form.id)).id, form.op === "on");
  show(me);
});

api("account/openbox", ({ me, form, once }) => {
  once(() => openBoxes(me, form.type, parseGiftCount(form.num), form.rid));
});

api("account/present", ({ me, form, once }) => {
  once(() => giveThing(me, serialToNumber(form.id), parseGiftCount(form.num), form.targetId));
});

api("match/exchange", ({ me, form, once }) => {
  once(() => {
    // The named stack only has to be a piece: the exchange itself takes one of every kind,
    // whichever was named.
    if (requireCommodity(requireBagStack(me.uid, serialToNumber(form.id)).cid).type !== "piece")
      throw new Refusal("该物品不能合成");
    // "No room" can arrive as the text "null", which must not be passed on as a rid.
    exchangePieces(me, parseGiftCount(form.num), form.rid === "null" ? undefined : form.rid);
  });
});
