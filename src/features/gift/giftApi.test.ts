/*
 * Checks what `loadGiftOffer` keeps between sheets and accounts, with replies that are queued
 * instead of fetched. The cache and the session outlive a single test, so each test logs in with a
 * uid of its own.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { askReply } from "../../base/requests/ask";
import { Session } from "../../base/session/Session";
import { GiftSheetModel } from "./GiftSheetModel";
import { cachedGiftOffer, loadGiftOffer } from "./giftApi";

vi.mock("../../base/requests/ask", () => ({ askReply: vi.fn() }));
/**
 * Serves one request only, so it must be queued before the call that uses it.
 */
const answer = (reply: object) => vi.mocked(askReply).mockResolvedValueOnce(reply as never);

test("a sheet starts with the data of the last one, but never with that of another account", async () => {
  await Config.init();
  await Session.setValues({ uid: 1, token: "a" });
  answer({ data: [{ id: "3", price: 6 }], money: "1250", commodities: [{ id: "1001", num: 2 }] });
  await loadGiftOffer("room");
  answer({ data: [{ id: 8, cid: 1008, ctype: "gift", cnum: 3 }], money: 500, money_order: "300" });
  const { gifts } = await loadGiftOffer("order");
  expect(gifts[0]?.stock).toBeUndefined(); // items of the bag cannot pay for an order
  expect(cachedGiftOffer("room")).toMatchObject({
    balance: 1250,
    gifts: [{ id: 3, price: 600 }],
    bag: [{ id: "1001", count: 2 }],
  });
  // The order balance is the sum of both amounts, 500 + 300. No private sheet was loaded, so that
  // scene has no entry.
  expect([cachedGiftOffer("order")?.balance, cachedGiftOffer("private")]).toEqual([800, undefined]);

  answer({ data: [], money: 9 });
  const late = loadGiftOffer("room");
  // The account changes while the reply is under way. The load began with uid 1 and ends with uid
  // 2, so its result must not enter the cache that the logout has cleared.
  Session.logout();
  await Session.setValues({ uid: 2, token: "b" });
  await late;
  expect(cachedGiftOffer("room")).toBeUndefined();
});

test("an open sheet keeps the coupons that a response leaves out, and the next sheet starts without them", async () => {
  await Session.setValues({ uid: 3, token: "c" });
  // Gives a function for the keys, so that each call reads the current value of the offer.
  const open = () => {
    const { offer } = new GiftSheetModel({ args: { scene: "room" }, life: new AbortController().signal } as never).place;
    return { offer, keys: () => [...(offer.value?.keyCoupons.keys() ?? [])] };
  };
  const coupons = { 5: { id: "8" }, 6: { id: "9" } };
  answer({ data: [], keyCoupons: coupons });
  const { offer, keys } = open();
  // The new sheet loads by itself, so the test waits for the coupons to appear.
  await vi.waitFor(() => expect(keys()).toEqual([5, 6]));
  const refreshed = async (reply: object) => {
    answer({ data: [], ...reply });
    await offer.refresh();
    return keys();
  };
  expect(await refreshed({})).toEqual([5, 6]);
  // The cache gets the reply without the earlier data, so it has no coupons although the open
  // sheet still shows both.
  expect(cachedGiftOffer("room")?.keyCoupons.size).toBe(0);
  expect(await refreshed({ keyCoupons: { 6: { id: "9" } } })).toEqual([6]); // coupon 5 is used up
  expect(await refreshed({ keyCoupons: [] })).toEqual([]); // some services send an empty map as a list

  await refreshed({ keyCoupons: coupons });
  // Queued before `open`, because the new sheet asks at once.
  answer({ data: [] });
  const next = open();
  // Read before the reply arrives, so these are the cached coupons.
  expect(next.keys()).toEqual([5, 6]);
  await vi.waitFor(() => expect(next.keys()).toEqual([])); // used up since then, in the mall
});
