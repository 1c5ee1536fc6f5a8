/*
 * Runs the HTTP API inside the test process, mostly through test clients that hold a user's login.
 * Between the tests, small handlers are registered to provoke one behaviour each: refusing a
 * repeat, charging without protection, or returning too much. Together they cover signatures,
 * logins, control commands, repeated requests and the limit on a form's size.
 */
import { expect, test, vi } from "vitest";
import "../areas/app/accountApi";
import { payFromPurse } from "../areas/pay/purse";
import { accounts, spend } from "../world/accounts";
import { nextId } from "../world/kept";
import { Refusal } from "../world/Refusal";
import { api } from "./api";
import { registerCommand } from "./control";
import { deduplicateRequest } from "./deduplicateRequest";
import { httpApp } from "./httpApp";
import { isSigned } from "./signature";
import { createTestClient, createTestUser } from "./testClient";

test("a signature covers the raw values of six fields in the order of their names", () => {
  const query = {
    package: "com.example.app",
    _ipv: "1",
    _platform: "android",
    _index: "1",
    _model: "A B",
    _timestamp: "1700000000",
  };
  const _sign = "79069687d025164ac9a67da90aebe5a5";
  // `money` is not among the signed fields, so adding it leaves the signature valid, while a
  // changed `_index` breaks it.
  expect(isSigned({ ...query, _sign, money: "1" }, "0123456789a")).toBe(true);
  expect(isSigned({ ...query, _sign, _index: "2" }, "0123456789a")).toBe(false);
});

test("a login on a second phone ends the first one immediately; the same phone may log in again", async () => {
  const { me, ask } = createTestUser();
  const ended: unknown[] = [];
  accounts.onLoginEnded((login) => ended.push(login));
  expect(await ask("account/sync/?money=1")).toMatchObject({ success: true, data: { uid: me.uid, _money: { money: 0 } } });

  const second = createTestClient(accounts.login(me, "another phone"));
  expect(ended).toMatchObject([{ uid: me.uid, device: `phone of ${me.uid}` }]);
  expect(await ask("account/sync/")).toMatchObject({ success: false, status: 403 });
  expect(await second("account/sync/")).toMatchObject({ success: true });

  // The new login replaces the token that `second` holds, so its next request is refused. Since
  // the device is the same, no further end is reported, and `ended` keeps its one entry.
  accounts.login(me, "another phone");
  expect(ended).toHaveLength(1);
  expect(await second("account/sync/")).toMatchObject({ status: 403 });
});

test("only pages from this machine can run control commands", async () => {
  registerCommand("live", () => {});
  // The third argument stands in for the Node.js connection, from which the server learns the
  // sender's address.
  const from = (remoteAddress: string, headers: Record<string, string>) =>
    httpApp.request("/control/live", { method: "POST", body: "{}", headers }, { incoming: { socket: { remoteAddress } } });
  const host = "api.quorin.localhost:8080";
  expect((await from("127.0.0.1", { host, origin: `http://${host}` })).status).toBe(200);
  expect((await from("192.168.0.7", { host })).status).toBe(403);
  expect((await from("127.0.0.1", { host, origin: "https://elsewhere.example" })).status).toBe(403);
  // A local address alone is not enough: the request must also name a local host.
  expect((await from("127.0.0.1", { host: "rebound.example:8080" })).status).toBe(403);
  // from another machine, through a reverse proxy on this one
  expect((await from("127.0.0.1", { host: "localhost", "x-real-ip": "192.0.2.7" })).status).toBe(403);
});

const removed: string[] = [];
// Refuses an id that it has already removed, so a repeated request can succeed only if the handler
// did not run again.
api("photo/delete", ({ form: { id } }) => {
  if (removed.includes(id)) throw new Refusal("照片不存在");
  removed.push(id);
});

test("a form that a browser sends again by itself is handled once, and a second tap is a new request", async () => {
  const { ask } = createTestUser();
  // The spy records the exact arguments of the last request, so that the same URL, headers and
  // form can be sent again. Calling `remove` instead makes a new request, which reaches the
  // handler and is refused.
  const sent = vi.spyOn(httpApp, "request");
  const remove = () => ask("photo/delete", new URLSearchParams({ id: "7" }));
  expect(await remove()).toMatchObject({ success: true });
  const again = await httpApp.request(...(sent.mock.lastCall as Parameters<typeof httpApp.request>));
  expect(await again.json()).toMatchObject({ success: true });
  expect(await remove()).toMatchObject({ success: false });
});

// Both handlers charge without wrapping the payment in `once`.
api("roomunder/pass", ({ me }) => spend(me, 100));
api("photo/delete/all" as "photo/delete", ({ me }) => payFromPurse(me, { price: 100, subject: "", fulfill() {} }));

test("a handler that would charge twice for a repeated request fails, and changes nothing", async () => {
  const { me, ask } = createTestUser({ money: 500 });
  vi.spyOn(console, "error").mockReturnValue();
  // This form carries a `once` word, which the handler ignores, so the request fails. Without that
  // word, the last line of the test gets through to the same handler.
  await expect(ask("roomunder/pass", new URLSearchParams({ rid: "1", once: "a word of its own" }))).rejects.toThrow();
  await expect(ask("photo/delete/all", "id=1")).rejects.toThrow();
  // Two payments of 100 would have left 300, so neither failed request took anything.
  expect(me.money).toBe(500);
  expect(await ask("roomunder/pass", "rid=1")).toMatchObject({ success: true });
});

// A copy of the account is caught too, because the check in `api` searches the encoded JSON for
// private field names, and this path is not among those that may return them.
api("block/blacklist", ({ me }) => [{ ...me }]);

test("a handler that returns a whole account fails", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  await expect(createTestUser().ask("block/blacklist")).rejects.toThrow();
});

test("a response is stored for repeated requests if it changed something, and long lists are not", async () => {
  // `nextId` makes the change that causes the response to be stored. Both kinds of response have
  // at least 5000 bytes, so the second `true` is answered from storage while both `false` requests
  // run.
  const answer = vi.fn(async (changes: boolean) => Buffer.alloc(5000 + (changes ? nextId("read") : 0)));
  for (const changes of [true, true, false, false]) await deduplicateRequest(["list", changes], () => answer(changes));
  expect(answer.mock.calls).toEqual([[true], [false], [false]]);
});

test("a form that is too large gets status 413, and is not logged as an error", async () => {
  // Earlier tests have already replaced `console.error`, so their calls must be cleared before
  // this one counts its own.
  const noted = vi.spyOn(console, "error").mockClear();
  const reply = await httpApp.request("http://api.quorin.localhost/friend/data", { method: "POST", body: "x".repeat(2 << 20) });
  expect([reply.status, noted.mock.calls]).toEqual([413, []]);
});
