import type { Context } from "hono";
import cashier from "../../pages/cashier.html?raw";
import { api, ReplyWithExtras, sendReply } from "../../server/api";
import { registerCommand, requireThisMachine } from "../../server/control";
import { readJsonBody } from "../../server/form";
import { httpApp } from "../../server/httpApp";
import { accounts } from "../../world/accounts";
import { Refusal } from "../../world/Refusal";
import { finishInStore, receiptsOf, sellInStore } from "./phoneStore";
import { parseReceipt } from "./receipts";
import { redeemReceipt, storeGoods } from "./storeSales";

declare module "../../server/control" {
  interface Commands {
    /** Makes the next purchase in the phone's store fail with this code, such as `E_NETWORK_ERROR`. */
    storeFailure(failure: { code: string }): void;
    /** The failed purchases that clients have reported. */
    storeReports(): { uid: number; code: string; message: string }[];
  }
}

let failure: string | undefined;
registerCommand("storeFailure", ({ code }) => {
  failure = code;
});

const asked = (c: Context) => {
  const { device = "", uid = "", product = "" } = c.req.query();
  return { device, uid: Number(uid), product };
};

httpApp.use("/store/*", requireThisMachine);

/** Simulates the phone's store, whose dialog covers the app. */
httpApp.get("/store", (c) => {
  const good = storeGoods.get(asked(c).product);
  const price = ((good?.price ?? 0) / 100).toFixed(2);
  return c.html(
    cashier
      .replaceAll("{{name}}", "应用商店")
      .replace("{{price}}", price)
      .replace("{{state}}", good ? "open" : "gone"),
  );
});

function refusalFor(uid: number, product: string) {
  if (!accounts.isLoggedIn(uid)) return "E_USER_ERROR";
  if (accounts.get(uid)?.minor) return "E_SERVICE_ERROR";
  return storeGoods.has(product) ? failure : "E_ITEM_UNAVAILABLE";
}

httpApp.post("/store", (c) =>
  sendReply(c, async () => {
    const { pays } = await readJsonBody(c.req.raw);
    const { device, uid, product } = asked(c);
    const code = pays === true ? refusalFor(uid, product) : "E_USER_CANCELLED";
    failure = undefined;
    return code ? { code, message: "The store sold nothing" } : { receipt: sellInStore(device, uid, product) };
  }),
);

httpApp.get("/store/products", (c) => sendReply(c, () => [...storeGoods.keys()]));
httpApp.get("/store/receipts", (c) => sendReply(c, () => receiptsOf(asked(c).device, asked(c).uid)));
httpApp.post("/store/finish", (c) => sendReply(c, async () => finishInStore(await c.req.text())));

api("pay./pay/iap", ({ me, form }) => void redeemReceipt(me, form.data));

api("pay./pay/restoreIap", ({ me, form }) => {
  const receipts = form.data.split(" ").filter(Boolean);
  const own = receipts.filter((receipt) => parseReceipt(receipt).uid === me.uid);
  if (!own.length) throw new Refusal(receipts.length ? "这笔购买属于另一个账号" : "没有可恢复的购买", { ok: 0 });
  const products = own.flatMap((receipt) => redeemReceipt(me, receipt) ?? []);
  return new ReplyWithExtras(products.length ? "购买已恢复" : "购买已到账，无需恢复", { ok: own.length, products });
});

const reports: { uid: number; code: string; message: string }[] = [];
registerCommand("storeReports", () => reports);
api("pay./pay/reportIapFailure", ({ me, form }) => {
  reports.push({ uid: me.uid, ...form });
  if (reports.length > 100) reports.shift();
});
