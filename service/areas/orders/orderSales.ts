import { type Account, nameOf } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { parseSerialField } from "../../world/serials";
import { requireGift } from "../bag/giftCatalog";
import { parseGiftCount } from "../gift/gifts";
import { holdInEscrow } from "../pay/escrow";
import { type PurchaseQuote, registerSale } from "../pay/sales";
import { announceOrderChange } from "./announceOrderChange";
import { isOpenState, orderDeadlines } from "./orderDeadlines";
import { findOrder, isSeenBy, type Order, saveOrder } from "./orders";
import { tellPayment } from "./tellInChat";
import { escrowKeyOf, transitionOrder } from "./transitionOrder";

/** Holds the money of an order and tells both sides. Called as `fulfill` of the sale. */
function payOrder(buyer: Account, order: Order) {
  holdInEscrow(escrowKeyOf(order), buyer, order.money);
  const paid = saveOrder({ ...order, isPaid: true });
  if (paid.isGiven) return void transitionOrder("house", paid, "service_complete");
  orderDeadlines.watch(paid);
  const isKnown = isSeenBy("companion", order);
  if (isKnown) tellPayment(paid);
  announceOrderChange(paid, !isKnown);
}

function offerFor(buyer: Account, id: number, isGiven: boolean): PurchaseQuote {
  const order = findOrder(id);
  if (order?.buyer !== buyer.uid || (order.isGiven ?? false) !== isGiven) throw new Refusal("订单不存在");
  if (order.isPaid || !isOpenState(order.state)) throw new Refusal(order.isPaid ? "订单已支付" : "订单已失效");
  const subject = `${isGiven ? "送单给" : "邀约"}${nameOf(order.companion)}`;
  return { price: order.money, subject, fulfill: () => payOrder(buyer, order) };
}

registerSale("order", (buyer, { id }) => offerFor(buyer, parseSerialField(id), false));
registerSale("order-send", (buyer, { id }) => offerFor(buyer, parseSerialField(id), true));

/** Adds gifts to an order. They also pay an unpaid order if they are worth its price. */
registerSale("order-more", (buyer, { id, gid, num }) => {
  const order = findOrder(parseSerialField(id));
  if (order?.buyer !== buyer.uid || order.isGiven || order.version <= 0) throw new Refusal("订单不存在");
  if (!isOpenState(order.state)) throw new Refusal("订单已结束");
  const [good, count] = [requireGift(gid), parseGiftCount(num)];
  if (good.kind !== "gift") throw new Refusal("礼物已下架，请重新选择");
  const price = good.price * count;
  if (!order.isPaid && price < order.money) throw new Refusal(`这一单还没有支付，请选择至少${order.money / 100}元的礼物`);
  const hand = () => {
    holdInEscrow(escrowKeyOf(order), buyer, price);
    const given = order.isPaid ? order.gifts : [];
    const had = given.find(({ gid, price }) => gid === good.id && price === good.price);
    const gift = { gid: good.id, num: count + (had?.num ?? 0), price: good.price, name: good.name };
    const gifts = had ? given.with(given.indexOf(had), gift) : [...given, gift];
    const paid = saveOrder({ ...order, gifts, money: price + (order.isPaid ? order.money : 0), isPaid: true });
    if (!order.isPaid) tellPayment(paid);
    announceOrderChange(paid, false);
  };
  return { price, subject: `打赏${nameOf(order.companion)} ${good.name} x${count}`, fulfill: hand };
});
