/*
 * Tests relations, the shiftable clock, the bot schedule and the SMS codes together with their
 * real shared state. That state outlives a single test, so the SMS tests each use a phone number
 * of their own.
 */
import { afterEach, expect, test, vi } from "vitest";
import { accountRelations } from "./accountRelations";
import { accounts } from "./accounts";
import { runBotsFor, scheduleBots } from "./botSchedule";
import { now, setWorldTimeout, shiftClock } from "./clock";
import { recordDeviceLogin } from "./devices";
import { redeemSmsCode, sendSmsCode, sentSms } from "./sentSms";

// Fake timers are removed here rather than in the test, so that a failed expectation cannot leave
// them on.
afterEach(() => vi.useRealTimers());

test("both users of a relation see the same, and a block ends it for both", () => {
  const [ann, ben, cem] = [1, 2, 3];
  accountRelations.follow(ann, ben);
  expect([accountRelations.followed(ann), accountRelations.fans(ben), accountRelations.friends(ann)]).toEqual([[ben], [ann], []]);
  accountRelations.follow(ben, ann);
  accountRelations.follow(ann, cem);
  expect([accountRelations.friends(ann), accountRelations.friends(ben)]).toEqual([[ben], [ann]]);

  accountRelations.block(ben, ann);
  // A follow after the block must have no effect, while the relation to `cem` stays.
  accountRelations.follow(ann, ben);
  expect([accountRelations.followed(ann), accountRelations.fans(ben), accountRelations.friends(ben)]).toEqual([[cem], [], []]);
  expect(accountRelations.isEitherBlocked(ann, ben)).toBe(true);
});

test("a shift of the clock runs all timers that are due, in their order and even after an error, and no others", async () => {
  vi.useFakeTimers();
  const done: string[] = [];
  const complaint = vi.spyOn(console, "error").mockReturnValue();
  setWorldTimeout(60_000, () => done.push("a minute"));
  setWorldTimeout(40_000, () => {
    throw new Error("stumbles");
  });
  setWorldTimeout(30_000, () => done.push("half a minute"));
  // Longer than the 2^31 - 1 ms (about 25 days) that a native timer can hold; passed on directly,
  // it would fire almost at once.
  setWorldTimeout(50 * 86_400_000, () => done.push("fifty days"));
  const start = now();
  shiftClock(61_000);
  // Gives the due callbacks a turn to run. This one millisecond is why the clock has moved by
  // 61,001 and not 61,000.
  await vi.advanceTimersByTimeAsync(1);
  expect(done).toEqual(["half a minute", "a minute"]);
  expect([now() - start, complaint.mock.calls.length]).toEqual([61_001, 1]);
  complaint.mockRestore();
});

test("simulated people do nothing until they are started, and an error of one does not stop the others", async () => {
  const said: string[] = [];
  const complaint = vi.spyOn(console, "error").mockImplementation(() => {});
  scheduleBots(400, () => said.push("ann"));
  scheduleBots(500, () => Promise.reject(new Error("ben stumbles")));
  scheduleBots(900, () => said.push("cem"));
  expect(said).toEqual([]);
  await runBotsFor(1000);
  // Within 1000 ms the first is due at 400 and 800, the failing one at 500 and 1000, the last at
  // 900.
  expect(said).toEqual(["ann", "ann", "cem"]);
  expect(complaint).toHaveBeenCalledTimes(2);
  complaint.mockRestore();
});

test("a stranger who requests too many codes does not keep the owner of the number from getting one", () => {
  const ask = (device: string, address: string) => sendSmsCode("13800000003", "login", device, address);
  const askOn = (times: number, device = "") => {
    // Without a device name every request seems to come from a new device, but still from the same
    // address.
    for (let time = 0; time < times; time++) ask(device || `made up ${time}`, "stranger's");
  };
  expect(() => askOn(11, "stranger's")).toThrow("过于频繁");
  // Changing the device does not help: the shared address reaches a limit too.
  expect(() => askOn(21)).toThrow("过于频繁");
  expect(ask("owner's", "owner's")).toEqual(expect.any(String));
});

test("strangers cannot guess a code with many phones, and the owner's phone still logs in", () => {
  const mobile = "13800000004";
  const owner = accounts.create({ mobile });
  const dtoken = recordDeviceLogin(owner);
  const enter = (phone: string, isRight: boolean, known = {}) => {
    // The phone also serves as the address, so that no limit on requests is reached before the one
    // on guesses.
    const token = sendSmsCode(mobile, "login", phone, phone);
    // The newest message comes first in `sentSms`, so this is the code just sent.
    const code = isRight ? (sentSms[0]?.code ?? "") : "0000";
    redeemSmsCode({ mobile, type: "login", token, code, ...known }, { me: undefined, device: phone });
  };
  for (let phone = 0; phone < 10; phone++) expect(() => enter(`${phone}`, false)).toThrow("验证码错误");
  // After ten wrong guesses from different phones, even the right code is refused on an unknown
  // phone.
  expect(() => enter("one more", true)).toThrow("请明天再试");
  // With the token from an earlier login a wrong code is just a wrong code, so the owner is not
  // locked out by the guesses of others.
  expect(() => enter("his own", false, { dtoken })).toThrow("验证码错误");
  enter("his own", true, { dtoken });
  // The lock ends after a day, without any successful login from that phone.
  shiftClock(86_400_000);
  return expect.poll(() => enter("one more", true)).toBeUndefined();
});

test("a code works once, for its purpose, while it is fresh, and not after three wrong guesses", () => {
  const mobile = "13800000001";
  const send = () => ({
    token: sendSmsCode(mobile, "login", "phone", "home"),
    code: sentSms[0]?.code ?? "",
    mobile,
    type: "login",
  });
  const answer = (sent: ReturnType<typeof send>, changes = {}, device = "phone") => {
    try {
      redeemSmsCode({ ...sent, ...changes }, { me: undefined, device });
      return "opens";
    } catch (error) {
      return (error as Error).message;
    }
  };
  // All three are sent before any is used: a newer code does not end an older one.
  const [first, guessed, old] = [send(), send(), send()];
  // An attempt with the wrong purpose or number does not use up the code, as `first` still opens
  // below.
  expect(answer(first, { type: "bind" })).toBe("验证码已失效，请重新获取");
  expect(answer(first, { mobile: "13800000002" })).toBe("验证码已失效，请重新获取");
  // The order matters: one wrong guess leaves the code usable, and the success then uses it up.
  expect([answer(first, { code: "0000" }), answer(first), answer(first)]).toEqual([
    "验证码错误，请重新输入",
    "opens",
    "验证码已失效，请重新获取",
  ]);
  for (let guess = 0; guess < 3; guess++) answer(guessed, { code: "0000" });
  // Here the code is right, but the three wrong guesses have already spent it.
  expect(answer(guessed)).toBe("错误次数过多，请重新获取验证码");
  const bare = { ...send(), token: "" }; // as from a client that does not store the token
  // Without a token, the code is found only from the device that requested it.
  expect([answer(bare, {}, "another phone"), answer(bare)]).toEqual(["验证码已失效，请重新获取", "opens"]);
  // `old` has been neither used nor guessed at, so only its age of eleven minutes can make it
  // fail.
  shiftClock(11 * 60_000);
  expect(answer(old)).toBe("验证码已过期，请重新获取");
});
