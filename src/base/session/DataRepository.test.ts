/*
 * Runs the repository against a stubbed `fetch` and checks what callers get and what reaches the
 * stored account. Tests of loading put the service's reply into `answer`, call the repository,
 * then read `Session`. The stored account passes from one test to the next, so those that need a
 * login set uid 7 themselves.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { eventCenter } from "../events";
import { Config } from "../phone/Config";
import { Util } from "../phone/Util";
import { SaveSeeUid } from "../reports/SaveSeeUid";
import { DataRepository } from "./DataRepository";
import { Session } from "./Session";

// Hoisted above the imports, so that the platform is already set while the imported modules are
// evaluated.
vi.hoisted(() => {
  vi.stubEnv("IN_PHONE_APP", "yes");
  Object.assign(globalThis, { location: { search: "?platform=ios" } });
});

let answer: object = {};
const asked = vi.fn(async (_url: string, _init?: RequestInit) => Response.json(answer));

beforeAll(async () => {
  vi.stubGlobal("fetch", asked);
  await Config.init();
});

// 12345 hundredths become 123.45币. A failed reply leaves no balance, so the label has no amount
// and iOS falls back to the store's entry; with `use: 0` the other two ways are offered instead.
test.each([
  [true, { success: true, data: { available: 12345 } }, "账户余额 去充值"],
  [false, { success: true, data: { available: 12345, use: 0 } }, "账户余额(123.45币) 支付宝 微信"],
  [false, { success: true, data: { available: 5, use: "1" } }, "账户余额(0.05币) 去充值"],
  [false, { success: false, msg: "稍后" }, "账户余额 去充值"],
  [false, { success: true }, "账户余额 去充值"],
])("on iOS, with review mode %s and the balance %j, the user can pay by %s", async (review, reply, offered) => {
  Util.isVerify = review;
  answer = reply;
  expect((await DataRepository.getTypes()).map(({ label }) => label).join(" ")).toBe(offered);
});

test("sync refreshes the account with the requested sections, and a failure changes nothing", async () => {
  answer = { success: true, data: { name: "阿柚", _money: { money: 7 } } };
  await DataRepository.sync("money", "banner");
  expect(asked.mock.lastCall?.[0]).toMatch(/\/account\/sync\/\?money=1&banner=1&package=/);
  answer = { success: false, msg: "稍后" };
  expect(await DataRepository.sync()).toBeUndefined();
  // An empty list holds no fields, so the name and `_money` of the first reply remain.
  answer = { success: true, data: [] };
  await DataRepository.sync();
  expect([Session.name, Session.getMap("_money")]).toEqual(["阿柚", { money: 7 }]);
});

test("a ban and a title end if the response with the whole account leaves them out, but not if other data lacks them", async () => {
  const kept = async (data: object) => {
    await Session.setValues({ uid: 7, token: "seven", deleted: 2, title: 3 });
    answer = { success: true, data };
    await DataRepository.sync("money");
    return [Session.getInt("deleted"), Session.title];
  };
  expect(await kept({ uid: "7", name: "阿柚" })).toEqual([0, 0]);
  expect(await kept({ uid: 7, name: "阿柚", deleted: 3, title: "1" })).toEqual([3, 1]);
  // Without a name the reply counts as incomplete and gets no zeros as defaults, so 2 and 3 stay.
  expect(await kept({ uid: 7, _money: { money: 7 } })).toEqual([2, 3]);
});

test("a response with another account's data changes nothing", async () => {
  await Session.setValues({ uid: 7, token: "seven", name: "阿柚" });
  answer = { success: true, data: { uid: 8, name: "阿哲", token: "eight" } };
  expect([await DataRepository.sync(), Session.uid, Session.token, Session.name]).toEqual([undefined, 7, "seven", "阿柚"]);
});

test("a response that comes after the logout restores nothing of the account", async () => {
  await Session.setValues({ uid: 7, token: "seven" });
  answer = { success: true, data: { uid: 7, name: "阿柚" } };
  // Not awaited: the logout clears the uid before the reply is handled, so uid 7 is no longer the
  // user's own and `load` throws.
  const late = DataRepository.sync();
  Session.logout();
  expect([await late, Session.uid, Session.name]).toEqual([undefined, 0, undefined]);
});

test("the profiles that a guest opened are reported once, after the login", async () => {
  SaveSeeUid.add(7);
  SaveSeeUid.add(9);
  // Drops the calls of earlier tests, so that the single expected body also proves that the second
  // event sent nothing.
  asked.mockClear();
  eventCenter.emit("event.login", { origin: 0, now: 7 });
  eventCenter.emit("event.login", { origin: 0, now: 7 });
  expect(asked.mock.calls.map(([, init]) => `${init?.body}`)).toEqual([`${new URLSearchParams({ ids: "[7,9]" })}`]);
});
