import { expect, test } from "vitest";
import { somebody } from "../../server/testClient";
import { sellInStore } from "./phoneStore";
import "./phoneStoreApi";

const data = (data: string) => new URLSearchParams({ data });

test("a receipt is credited once, to its buyer alone, and only as the store signed it", async () => {
  const [ann, ben] = [somebody(), somebody()];
  const receipt = sellInStore("phone", ann.me.uid, "com.qo.vrk.iap.1");
  const [, seal] = receipt.split(".");
  const dearer = Buffer.from(JSON.stringify({ id: 99, uid: ann.me.uid, product: "com.qo.vrk.iap.100" })).toString("base64url");
  for (const forged of ["", "a.b", `${dearer}.${seal}`, `${dearer}.`])
    expect(await ann.ask("pay./pay/iap", data(forged))).toMatchObject({ success: false });
  expect(await ben.ask("pay./pay/restoreIap", data(receipt))).toMatchObject({ success: false });

  await Promise.all(["iap", "restoreIap", "iap"].map((way) => ann.ask(`pay./pay/${way}`, data(receipt))));
  expect(await ann.ask("pay./pay/restoreIap", data(receipt))).toMatchObject({ success: true });
  expect([ann.me.money, ben.me.money]).toEqual([70, 0]);
});
