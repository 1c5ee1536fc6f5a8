import cashier from "../../pages/cashier.html?raw";
import page from "../../pages/payPage.html?raw";
import { api, ReplyWithExtras, sendReply } from "../../server/api";
import { readJsonBody } from "../../server/form";
import { httpApp } from "../../server/httpApp";
import { checkParamTypesByContract } from "../../server/plain";
import type { Account } from "../../world/accounts";
import { nextId, transaction } from "../../world/kept";
import { parseFlatJson } from "../../world/parseFlatJson";
import { Refusal } from "../../world/Refusal";
import { numberToSerial, serialToNumber } from "../../world/serials";
import {
  cancelPayOrder,
  cancelSamePurchase,
  cashierKeyFor,
  findPayOrder,
  openPayOrder,
  pollPayOrder,
  settlePayment,
} from "./payOrders";
import { payFromPurse } from "./purse";
import { type PurchaseRequest, quoteAtShownPrice } from "./sales";

function wishOf({ type, params, money }: { type: string; params: string; money: number }): PurchaseRequest {
  try {
    checkParamTypesByContract(type, params);
    return { ...parseFlatJson(params), money };
  } catch {
    throw new Refusal("请求有误，请重新打开页面后再试");
  }
}

/** Finds the price. A refusal is final, as another way of payment would not help. */
function offerTo(me: Account, type: string, wish: PurchaseRequest) {
  try {
    return quoteAtShownPrice(type, me, wish);
  } catch (error) {
    throw error instanceof Refusal ? new Refusal(error.message, { final: true }) : error;
  }
}

/** Pays from the balance. */
api("pay/create", ({ me, form, once }) => {
  const { type } = form;
  let known = true;
  const id = once(() => {
    known = false;
    const wish = wishOf(form);
    const offer = offerTo(me, type, wish);
    payFromPurse(me, offer);
    cancelSamePurchase(me, type, { ...wish, money: offer.price });
    return nextId("payment");
  });
  return new ReplyWithExtras({ id: numberToSerial(id) }, { paied: true, known });
});

api("pay/token", ({ me, form }) => {
  const { id, token } = openPayOrder(me, form.type, wishOf(form), serialToNumber(form.id ?? ""));
  return new ReplyWithExtras(token, { id: numberToSerial(id) });
});

api("pay/return", ({ me, form }) => new ReplyWithExtras(undefined, { paied: pollPayOrder(me, serialToNumber(form.id)) }));
api("pay/close", ({ me, form }) => new ReplyWithExtras(undefined, { paied: cancelPayOrder(me, serialToNumber(form.id)) }));

/** The page that opens the payment app, in its own window. */
httpApp.get("/pay./web/pay/", (c) => {
  try {
    const app = c.req.query("way") === "wechat" ? "weixin" : "alipays";
    return c.html(page.replace("{{url}}", `/cashier?app=${app}&amp;key=${cashierKeyFor(c.req.query("token") ?? "")}`));
  } catch (error) {
    return c.text(error instanceof Refusal ? error.message : "支付页面无法打开", 410);
  }
});

/** Simulates the payment apps' own pages, because a browser cannot tell whether such an app is installed. */
httpApp.get("/pay./cashier", (c) => {
  const order = findPayOrder(c.req.query("key") ?? "");
  const name = c.req.query("app") === "weixin" ? "微信支付" : "支付宝";
  const price = order ? (order.price / 100).toFixed(2) : "";
  return c.html(
    cashier
      .replaceAll("{{name}}", name)
      .replace("{{price}}", price)
      .replace("{{state}}", order?.state ?? "gone"),
  );
});

httpApp.post("/pay./cashier", (c) =>
  sendReply(c, async () => {
    const { pays } = await readJsonBody(c.req.raw);
    transaction(() => settlePayment(c.req.query("key") ?? "", pays === true));
  }),
);
