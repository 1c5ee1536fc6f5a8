/*
 * Registers the two kinds of red envelope that can be bought: one for a single person and one
 * shared by a family chat. Each sale checks the form and returns a price, a subject and a
 * `fulfill` function. The envelope is created and announced in the chat only when `fulfill` runs,
 * so a refusal leaves nothing behind.
 */
import type { PacketExtra } from "../../../wire/cards";
import { maxGreetingLength } from "../../../wire/envelopes";
import type { ImContent } from "../../../wire/im";
import { type Account, accounts, isClosed, isSilenced } from "../../world/accounts";
import { cleanUserText } from "../../world/cleanUserText";
import { Refusal } from "../../world/Refusal";
import { numberToSerial } from "../../world/serials";
import { countPaidMessage } from "../chat/countPaidMessage";
import { groups } from "../chat/groups";
import { sendMessage } from "../chat/messages";
import { mayReach } from "../chat/rules";
import { noteWritten } from "../chat/written";
import { createPacket, settlePacket } from "../pay/packets";
import { registerSale } from "../pay/sales";
import { createEnvelope } from "./envelopes";

const inChat = (extra: PacketExtra): ImContent => ({ content: "[红包]", extra: JSON.stringify(extra) });
/**
 * Also refuses NaN, infinity and fractions, which `Number` can make of a form's text.
 */
const isCount = (value: number, min: number) => Number.isSafeInteger(value) && value >= min;

/** The largest sum of an envelope, in cents. The form's field allows no more, and balances stay exact. */
const maxSum = 99_999_999_999;
const tooMuch = "红包金额太大了";

registerSale("chat-package", (buyer, { to, confirm, money }, isPaid) => {
  const receiver = accounts.get(Number(to));
  if (!receiver || receiver === buyer || isClosed(receiver) || !mayReach(buyer, receiver.uid)) {
    throw new Refusal("暂时无法给对方发红包");
  }
  const price = Number(money);
  if (price > maxSum) throw new Refusal(tooMuch);
  // Sums are in cents and must be whole yuan here: 600 passes, 150 does not. A text that is no
  // number passes the comparison above, as NaN is not greater than anything, and is refused here.
  if (!isCount(price, 100) || price % 100) throw new Refusal("红包金额只支持整数");
  // Counts towards the limit on fast sending only before payment, so that a paid order is neither
  // counted again nor refused for it.
  if (!isPaid) countPaidMessage(buyer.uid, receiver.uid);
  const waits = Number(confirm) > 0;
  const hand = () => {
    const id = createPacket(buyer, receiver, price, waits);
    // Without a confirmation to wait for, the sender's own confirmation is given at once, and the
    // money goes on to the receiver.
    if (!waits) settlePacket(buyer, id, "confirm");
    noteWritten(buyer.uid, receiver.uid);
    sendMessage(buyer.uid, receiver.uid, inChat({ type: "package", id: numberToSerial(id) }));
  };
  return { price, subject: `给${receiver.name}发红包`, fulfill: hand };
});

/** Finds the family. Refuses users who may not write in its chat. */
function familyFor(me: Account, id: number) {
  const { uid } = me;
  const family = groups.get(id);
  // An unknown family and one without this user get the same answer.
  if (!family || !groups.member(id, uid)) throw new Refusal("你不在这个家族");
  if (groups.isMuted(id, uid) || isSilenced(me)) throw new Refusal("你已被禁言");
  return family;
}

registerSale("group-package", (buyer, { groupId, total, desc, type, money }, isPaid) => {
  const { id: group, name } = familyFor(buyer, Number(groupId));
  const [count, price] = [Number(total), Number(money)];
  if (!isCount(count, 1)) throw new Refusal("请输入红包个数");
  if (count > groups.size(group)) throw new Refusal("红包个数不能超过家族人数");
  // Each share needs at least one cent, so the sum in cents may not be below the count: 1 cent for
  // 2 shares is refused.
  if (!isCount(price, count)) throw new Refusal("红包总金额太少，每人至少要有1分钱");
  if (price > maxSum) throw new Refusal(tooMuch);
  if (!isPaid) countPaidMessage(buyer.uid, { group });
  const wish = cleanUserText(`${desc ?? ""}`, maxGreetingLength);
  const hand = () => {
    // Shares are random unless the type is exactly "normal", so a missing type gives random ones
    // too.
    const { id } = createEnvelope(buyer, { group, wish, isLucky: type !== "normal", total: count, money: price });
    sendMessage(buyer.uid, { group }, inChat({ type: "group-package", id: numberToSerial(id), description: wish }));
  };
  return { price, subject: `在${name}发红包`, fulfill: hand };
});
