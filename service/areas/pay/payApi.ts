import cashier from "../../pages/cashier.html?raw";
import page from "../../pages/payPage.html?raw";
import { api, Reply, reply } from "../../server/api";
import { readWords } from "../../server/form";
import { http } from "../../server/http";
import { demandKinds } from "../../server/plain";
import type { Account } from "../../world/accounts";
import { next, whole } from "../../world/kept";
import { Refusal } from "../../world/Refusal";
import { numberOf, serialOf } from "../../world/serials";
import { wordsIn } from "../../world/wordsIn";
import { closeOrder, closeSame, isPaid, lookAt, openOrder, settlePayment, toCashier } from "./payOrders";
import { buy } from "./purse";
import { offerAsShown, type Wish } from "./sales";

function wishOf({ type, params, money }: { type: string; params: string; money: number }): Wish {
  try {
    demandKinds(type, params);
    return { ...wordsIn(params), money };
  } catch {
    throw new Refusal("参数错误");
  }
}

/** What is refused here is refused however it would be paid. */
function offerTo(me: Account, type: string, wish: Wish) {
  try {
    return offerAsShown(type, me, wish);
  } catch (error) {
    throw error instanceof Refusal ? new Refusal(error.message, { final: true }) : error;
  }
}

/** From the balance, at once. */
api("pay/create", ({ me, form, once }) => {
  const { type } = form;
  let known = true;
  const id = once(() => {
    known = false;
    const wish = wishOf(form);
    const offer = offerTo(me, type, wish);
    buy(me, offer);
    closeSame(me, type, { ...wish, money: offer.price });
    return next("payment");
  });
  return new Reply({ id: serialOf(id) }, { paied: true, known });
});

api("pay/token", ({ me, form }) => {
  const { id, token } = openOrder(me, form.type, wishOf(form), numberOf(form.id ?? ""));
  return new Reply(token, { id: serialOf(id) });
});

api("pay/return", ({ me, form }) => new Reply(undefined, { paied: isPaid(me, numberOf(form.id)) }));
api("pay/close", ({ me, form }) => new Reply(undefined, { paied: closeOrder(me, numberOf(form.id)) }));

/** Leads to the payment app, in a window of its own. */
http.get("/pay./web/pay/", (c) => {
  try {
    const app = c.req.query("way") === "wechat" ? "weixin" : "alipays";
    return c.html(page.replace("{{url}}", `/cashier?app=${app}&amp;key=${toCashier(c.req.query("token") ?? "")}`));
  } catch (error) {
    return c.text(error instanceof Refusal ? error.message : "支付页面无法打开", 410);
  }
});

/** Plays the payment apps, in the place of their own addresses: no browser tells whether somebody has them. */
http.get("/pay./cashier", (c) => {
  const order = lookAt(c.req.query("key") ?? "");
  const name = c.req.query("app") === "weixin" ? "微信支付" : "支付宝";
  const price = order ? (order.price / 100).toFixed(2) : "";
  return c.html(
    cashier
      .replaceAll("{{name}}", name)
      .replace("{{price}}", price)
      .replace("{{state}}", order?.state ?? "gone"),
  );
});

http.post("/pay./cashier", (c) =>
  reply(c, async () => {
    const { pays } = await readWords(c.req.raw);
    whole(() => settlePayment(c.req.query("key") ?? "", pays === true));
  }),
);
