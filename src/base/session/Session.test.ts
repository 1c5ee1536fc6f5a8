/*
 * Checks how account data is merged into the stored settings, and what a logout removes. Before
 * each test account 1 is logged in afresh and `changed` is emptied, so it holds just the events of
 * the test itself. The moments by which older responses are recognised live in the module and keep
 * growing across tests, so only their order matters.
 */
import { autorun } from "mobx";
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../events";
import { Config, type ConfigKey, setting } from "../phone/Config";
import { Session } from "./Session";

const domain = setting("System.Domain", { of: "phone", secret: false });
let changed: string[] = [];
beforeAll(async () => {
  await Config.init();
  // Records the uid and token as they are when the event arrives, which shows whether all fields
  // were stored before the first event.
  eventCenter.addPermanentListener("Session.Changed", (key) => changed.push(`${key}: ${Session.uid} ${Session.token}`));
});
beforeEach(async () => {
  Session.logout();
  await Session.setValues({ uid: 1, token: "one", role: 3, name: "阿柚", dtoken: "phone" });
  changed = [];
});

test("a new account replaces all fields of the old one at once", async () => {
  const seen: string[] = [];
  const stop = autorun(() => seen.push(`${Session.uid} ${Session.token}`));
  await Session.setValues({ uid: 2, name: "阿柚", token: "two", _money: { money: 5 }, dtoken: "" });
  stop();
  // One entry comes from the start of `autorun`, one from the change; fields written one by one
  // would add a mix such as "2 one".
  expect(seen).toEqual(["1 one", "2 two"]);
  // The role is deleted, as account 2 did not send one. The name is equal in both accounts and the
  // empty `dtoken` is refused, so neither has an event.
  expect(changed).toEqual(["uid: 2 two", "token: 2 two", "role: 2 two", "_money: 2 two"]);
  expect([Session.getMap("_money"), Config.get("dtoken")]).toEqual([{ money: 5 }, "phone"]);
});

test("a logout while account data is being stored deletes that too, and leaves only what belongs to the phone", async () => {
  await Config.set(domain, "{}");
  const older = ["Qz.Room.Password.7", "Im.Token", "private.room.log", "friend.lastName"] as ConfigKey[]; // from older versions
  const personal = [...older, setting("test.note", { of: "account", secret: false })];
  await Promise.all(personal.map((key) => Config.set(key, "{}")));
  // `setValues` awaits nothing before it hands over its fields together with `session.keys`, so
  // the logout already finds `_idcard` in that list.
  const stored = Session.setValues({ uid: 3, token: "three", _idcard: 1 });
  Session.logout();
  await stored;
  expect([Session.isLogined, Session.role, Config.getInt("_idcard"), Session.name]).toEqual([false, "REG", 0, undefined]);
  expect([Config.get("dtoken"), Config.get(domain)]).toEqual(["phone", "{}"]);
  expect(Config.keys.filter((key) => personal.includes(key) || key.startsWith("ofLogin"))).toEqual([]);
});

test("account data cannot write other owners' settings, deletes fields that are null, and never ends the login", async () => {
  await Config.set(domain, "{}");
  const hostile = { "System.Domain": "evil", "Im.Token": "x", "session.keys": "[]", city_code: "9", browseUids: "x" };
  await Session.setValues({ ...hostile, name: null, sign: null, vip: "12a", uid: null, token: null, dtoken: null });
  for (const nothing of [0, "0", "", [], {}]) await Session.setValues({ uid: nothing, token: [], role: "" });
  await Session.setValues([1]);
  await Session.setValues(undefined);
  // `sign` was not stored, so deleting it changes nothing. `vip` is stored as the text "12a" but
  // reads as 0. This check precedes `browseUids()`, which can emit events of its own.
  expect(changed).toEqual(["name: 1 one", "vip: 1 one"]);
  expect([Config.get(domain), await Session.browseUids()]).toEqual(["{}", []]);
  expect([Session.isLogined, Session.vip]).toEqual([true, 0]);
});

test.each([
  [0, true],
  ["0", true],
  [1, false],
  ["", false],
  [[], false],
  [undefined, false],
])("after a login with the role %j the user is a newcomer: %s", async (role, isNewcomer) => {
  // Removes role 3 first: a refused role such as "" then leaves none, which reads as -1 and not as
  // 0.
  Session.logout();
  await Session.setValues({ uid: 2, token: "two", role });
  expect(Session.isNewcomer).toBe(isNewcomer);
});

test("an empty role that an earlier version stored does not make the user a newcomer", async () => {
  await Session.setValues({ uid: 2, token: "two" });
  // Written directly, because `setValues` would refuse an empty role.
  Config.set("role", "");
  expect(Session.isNewcomer).toBe(false);
});

test("account data is stored in one transaction", async () => {
  Session.logout();
  const changes = vi.spyOn(IDBDatabase.prototype, "transaction");
  await Session.setValues({ uid: 2, token: "two", name: "阿柚", _money: { money: 5 } });
  expect(changes).toHaveBeenCalledTimes(2); // one for the logout, one for the account
});

test("an older response does not overwrite fields that were written after its request", async () => {
  // Say these are 1 and 2; the write of 柚子 then gets 3. Both responses are too old for the name,
  // and 晚 from request 1 cannot replace 早 from request 2.
  const [first, second] = [Session.moment, Session.moment];
  await Session.setValue("name", "柚子");
  await Session.setValues({ name: "阿柚", sign: "早", _money: { money: 494 } }, second);
  await Session.setValues({ name: "阿柚", sign: "晚", _money: { money: 500 } }, first);
  expect([Session.name, Session.sign, Session.getMap("_money")]).toEqual(["柚子", "早", { money: 494 }]);
  await Session.setValues({ uid: 2, token: "two", name: "阿哲" });
  expect([Session.name, Session.sign]).toEqual(["阿哲", undefined]);
});

test("the last hundred users that lists have shown are kept, also when two lists add some at once", async () => {
  const uids = Array.from({ length: 99 }, (_, uid) => uid);
  await Session.setBrowseUids(uids);
  // Each call reads the list again after its await and writes at once, so neither loses the
  // other's users. Of 102 entries the last 100 stay, which drops 0 and 1.
  await Promise.all([Session.setBrowseUids([100, 101]), Session.setBrowseUids([102])]);
  expect(await Session.browseUids()).toEqual([...uids.slice(2), 100, 101, 102]);
});
