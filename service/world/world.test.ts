import { afterEach, expect, test, vi } from "vitest";
import { accounts } from "./accounts";
import { after, now, shiftClock } from "./clock";
import { knowDevice } from "./devices";
import { everyNow, liveThrough } from "./habits";
import { checkCode, inbox, sendCode } from "./inbox";
import { relations } from "./relations";

afterEach(() => vi.useRealTimers());

test("both sides of a relation tell the same, and a block ends it for both", () => {
  const [ann, ben, cem] = [1, 2, 3];
  relations.follow(ann, ben);
  expect([relations.followed(ann), relations.fans(ben), relations.friends(ann)]).toEqual([[ben], [ann], []]);
  relations.follow(ben, ann);
  relations.follow(ann, cem);
  expect([relations.friends(ann), relations.friends(ben)]).toEqual([[ben], [ann]]);

  relations.block(ben, ann);
  relations.follow(ann, ben);
  expect([relations.followed(ann), relations.fans(ben), relations.friends(ben)]).toEqual([[cem], [], []]);
  expect(relations.isApart(ann, ben)).toBe(true);
});

test("a shifted clock brings what was due, in its order and past who stumbles, and leaves the rest", async () => {
  vi.useFakeTimers();
  const done: string[] = [];
  const complaint = vi.spyOn(console, "error").mockReturnValue();
  after(60_000, () => done.push("a minute"));
  after(40_000, () => {
    throw new Error("stumbles");
  });
  after(30_000, () => done.push("half a minute"));
  after(50 * 86_400_000, () => done.push("fifty days"));
  const start = now();
  shiftClock(61_000);
  await vi.advanceTimersByTimeAsync(1);
  expect(done).toEqual(["half a minute", "a minute"]);
  expect([now() - start, complaint.mock.calls.length]).toEqual([61_001, 1]);
  complaint.mockRestore();
});

test("simulated people sleep until they are let live, and one who stumbles does not stop the others", async () => {
  const said: string[] = [];
  const complaint = vi.spyOn(console, "error").mockImplementation(() => {});
  everyNow(400, () => said.push("ann"));
  everyNow(500, () => Promise.reject(new Error("ben stumbles")));
  everyNow(900, () => said.push("cem"));
  expect(said).toEqual([]);
  await liveThrough(1000);
  expect(said).toEqual(["ann", "ann", "cem"]);
  expect(complaint).toHaveBeenCalledTimes(2);
  complaint.mockRestore();
});

test("who asks for too many codes keeps their number's owner from none", () => {
  const ask = (device: string, address: string) => sendCode("13800000003", "login", device, address);
  const askOn = (times: number, device = "") => {
    for (let time = 0; time < times; time++) ask(device || `made up ${time}`, "stranger's");
  };
  expect(() => askOn(11, "stranger's")).toThrow("过于频繁");
  expect(() => askOn(21)).toThrow("过于频繁");
  expect(ask("owner's", "owner's")).toEqual(expect.any(String));
});

test("strangers do not find a code, however many phones they have, and its owner's phone opens with his", () => {
  const mobile = "13800000004";
  const owner = accounts.create({ mobile });
  const dtoken = knowDevice(owner);
  const enter = (phone: string, isRight: boolean, known = {}) => {
    const token = sendCode(mobile, "login", phone, phone);
    const code = isRight ? (inbox[0]?.code ?? "") : "0000";
    checkCode({ mobile, type: "login", token, code, ...known }, { me: undefined, device: phone });
  };
  for (let phone = 0; phone < 10; phone++) expect(() => enter(`${phone}`, false)).toThrow("验证码错误");
  expect(() => enter("one more", true)).toThrow("请明天再试");
  expect(() => enter("his own", false, { dtoken })).toThrow("验证码错误");
  enter("his own", true, { dtoken });
  shiftClock(86_400_000);
  return expect.poll(() => enter("one more", true)).toBeUndefined();
});

test("a code opens once, for what it was sent for, only while it is fresh, and not to guessing", () => {
  const mobile = "13800000001";
  const send = () => ({ token: sendCode(mobile, "login", "phone", "home"), code: inbox[0]?.code ?? "", mobile, type: "login" });
  const answer = (sent: ReturnType<typeof send>, changes = {}, device = "phone") => {
    try {
      checkCode({ ...sent, ...changes }, { me: undefined, device });
      return "opens";
    } catch (error) {
      return (error as Error).message;
    }
  };
  const [first, guessed, old] = [send(), send(), send()];
  expect(answer(first, { type: "bind" })).toBe("验证码已失效，请重新获取");
  expect(answer(first, { mobile: "13800000002" })).toBe("验证码已失效，请重新获取");
  expect([answer(first, { code: "0000" }), answer(first), answer(first)]).toEqual([
    "验证码错误，请重新输入",
    "opens",
    "验证码已失效，请重新获取",
  ]);
  for (let guess = 0; guess < 3; guess++) answer(guessed, { code: "0000" });
  expect(answer(guessed)).toBe("错误次数过多，请重新获取验证码");
  const bare = { ...send(), token: "" }; // as forms send it that keep no token
  expect([answer(bare, {}, "another phone"), answer(bare)]).toEqual(["验证码已失效，请重新获取", "opens"]);
  shiftClock(11 * 60_000);
  expect(answer(old)).toBe("验证码已过期，请重新获取");
});
