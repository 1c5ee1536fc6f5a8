import type { CreatedOrder } from "../../../wire/orders";
import { type ApiRequest, api, ReplyWithExtras } from "../../server/api";
import { type Account, accounts } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import { offeredSkillsOf } from "../companions/companionSkills";
import { takesOrders } from "../companions/offers";
import { payingGifts, paymentModeOf, unitCostOf } from "../companions/prices";
import { unitOf } from "../companions/services";
import { skills } from "../companions/skills";
import { moneyOf } from "../pay/purse";
import { createOrder } from "./createOrder";
import { findOrder, ordersOf } from "./orders";
import { paymentGiftFor } from "./paymentGiftFor";

function unpaidOf({ uid }: Account, id: number) {
  const order = findOrder(id);
  if (order?.buyer !== uid || order.isPaid) return null;
  const { way, num, desc, begin, place } = order;
  return { cid: way, num, desc, begin_time: `${begin}`, pointer: place };
}

api("profile/getCertAllow", ({ me, platform, form: { uid, order_id = "" } }) => {
  const who = accounts.get(uid);
  if (!who || who === me) throw new Refusal("无法邀约对方");
  const crafts = takesOrders(who) ? offeredSkillsOf(who) : [];
  const skill = crafts.map(({ cid, ways }) => {
    const _types = ways.map(({ past, ...way }) => ({ ...way, price: unitCostOf(who, way.price, platform), uint: unitOf(cid) }));
    return { cid, name: skills.get(cid)?.name ?? "", _types };
  });
  const { money, money_order } = moneyOf(me);
  const isFirst = !ordersOf(me, "buyer").some(({ isPaid }) => isPaid);
  return new ReplyWithExtras(
    { uid: who.uid, name: who.name, icon: who.icon, skill },
    {
      gift: payingGifts.map(({ id, name, price }) => ({ id: `${id}`, name, price: `${price / 100}` })),
      order: unpaidOf(me, serialToNumber(order_id)),
      money: { money, money_order },
      subsidy: Number(isFirst),
      version: paymentModeOf(who, platform),
    },
  );
});

const maxDescription = 50;

function create({ me, form, once }: ApiRequest<Account, "order/create" | "order/send">, isGiven: boolean): CreatedOrder {
  const { category: way, num, time: begin, orderId: again = "", giftId = 0, version: asked = 0 } = form;
  const companion = accounts.get(form.uid);
  if (!companion) throw new Refusal("无法邀约对方");
  const version = Math.max(paymentModeOf(companion), asked > 0 ? 1 : 0);
  const place = {
    id: cleanUserText(form.addressId),
    name: cleanUserText(form.addrName),
    address: cleanUserText(form.address),
    location: cleanUserText(form.addrLocation),
  };
  const { id, money, isPaid } = once(() =>
    createOrder(me, {
      companion: companion.uid,
      way,
      num,
      begin,
      again: serialToNumber(again),
      version,
      isGiven,
      desc: cleanUserText(form.desc, maxDescription),
      place: place.name ? place : null,
      gifts: version ? [paymentGiftFor(companion, way, num, giftId)] : [],
    }),
  );
  return { id: numberToSerial(id), money: `${money}`, ispay: `${Number(isPaid)}` };
}

api("order/create", (asked) => create(asked, false));
api("order/send", (asked) => create(asked, true));
