import { expect, test } from "vitest";
import { createTestUser } from "../../server/testClient";
import { sellInStore } from "./phoneStore";
import "./phoneStoreApi";
import { httpApp } from "../../server/httpApp";
import { accounts } from "../../world/accounts";

const data = (data: string) => new URLSearchParams({ data });

test("a receipt is credited once, only to its buyer, and only with a valid signature", async () => {
  const [ann, ben] = [createTestUser(), createTestUser()];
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

test("the store sells only to users who are logged in on this machine, and not again before delivery", async () => {
  const { me } = createTestUser();
  const buy = async (uid: number, remoteAddress = "127.0.0.1") => {
    const init = { method: "POST", body: '{"pays":true}', headers: { host: "api.quorin.localhost:8080" } };
    const path = `/store?device=${Math.random()}&uid=${uid}&product=com.qo.vrk.iap.1`;
    const answer = await httpApp.request(path, init, { incoming: { socket: { remoteAddress } } });
    return answer.ok ? ((await answer.json()) as { data: { receipt?: string } }).data.receipt : answer.status;
  };
  const receipt = await buy(me.uid);
  expect(receipt).toEqual(expect.any(String));
  expect(await buy(me.uid)).toBe(receipt);
  expect([await buy(accounts.create().uid), await buy(me.uid, "192.168.0.7")]).toEqual([undefined, 403]);
});
