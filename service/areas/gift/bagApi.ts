import type { BagEntry } from "../../../wire/gifts";
import { api } from "../../server/api";
import type { Account } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { bagOf, commodityOf, countOf, find, type Held, wear } from "../bag/bags";
import { rooms } from "../room/rooms";
import { dress } from "../room/seats";
import { joinPieces, openBoxes } from "./boxes";
import { countIn } from "./gifts";
import { bestOf, boxOf, gradeOf, keyOf } from "./luck";
import { present, use } from "./using";

const day = 86_400;

/** Of a box or a key: how many of both are there. */
function pairOf(uid: number, cid: number) {
  const grade = gradeOf(cid);
  if (!grade) return undefined;
  return {
    giftImage: `static/gift/${bestOf(grade)}.png`,
    keyPrice: commodityOf(keyOf(grade)).price / 100,
    boxNum: countOf(uid, boxOf(grade)),
    keyNum: countOf(uid, keyOf(grade)),
  };
}

function entryOf({ uid }: Account, { id, cid, num, until, used, worn }: Held): BagEntry {
  const { type, name, image, price, days, renews, coupon, extName } = commodityOf(cid);
  const since = type === "coupon" && until ? until - days * day : 0;
  const pair = pairOf(uid, cid);
  const atOnce = { exp: num, box: num, key: Math.min(num, pair?.boxNum ?? 0) }[type as string] ?? 1;
  return {
    id: `${id}`,
    cid,
    type,
    name,
    image,
    num,
    price,
    maxNum: atOnce,
    period: days,
    dateline: since,
    period_end: until,
    used: Number(used),
    in_use: Number(worn),
    is_continue: Number(renews),
    ext_name: extName,
    coupon_type: coupon?.type ?? "",
    only_newpay: Number(coupon?.onlyNew ?? false),
    duction_money: coupon?.off ?? 0,
    ...pair,
  };
}

// biome-ignore format: a list to read
const order: BagEntry["type"][] = ["box", "key", "gift", "coupon", "title", "exp", "header", "mounts", "defend", "radio-defend", "piece"];

/** Somebody's bag, as every page that shows one reads it. */
export const entriesOf = (me: Account): BagEntry[] =>
  bagOf(me.uid)
    .map((held) => entryOf(me, held))
    .sort((a, b) => order.indexOf(a.type) - order.indexOf(b.type) || a.cid - b.cid);

/** Those who sit with him see it. */
function show(me: Account) {
  const room = rooms.of(me.uid);
  if (room) dress(room, me);
}

api("account/use", ({ me, form, once }) => {
  once(() => use(me, form.id, countIn(form.num)));
  show(me);
});

api("account/header", ({ me, form }) => {
  wear(me.uid, find(me.uid, form.id).id, form.op === "on");
  show(me);
});

api("account/openbox", ({ me, form, once }) => {
  once(() => openBoxes(me, form.type, countIn(form.num), form.rid));
});

api("account/present", ({ me, form, once }) => {
  once(() => present(me, form.id, countIn(form.num), form.targetId));
});

api("match/exchange", ({ me, form, once }) => {
  once(() => {
    if (commodityOf(find(me.uid, form.id).cid).type !== "piece") throw new Refusal("该物品不能合成");
    joinPieces(me, countIn(form.num), form.rid === "null" ? undefined : form.rid);
  });
});
