/*
 * Checks that a stored code is there until one second before its end, and gone after its expiry, a
 * login or a logout. Importing `../register` adds the listener that forgets the code at a login.
 */
import { expect, test, vi } from "vitest";
import { smsCodeLifeMs } from "../../../../wire/login";
import { eventCenter } from "../../../base/events";
import { Config } from "../../../base/phone/Config";
import { Session } from "../../../base/session/Session";
import { sentCodeStore } from "./sentCodeStore";
import "../register";

await Config.init();

test.each([
  ["the code's end", () => vi.advanceTimersByTimeAsync(smsCodeLifeMs)],
  ["a login", () => eventCenter.emit("event.login", { origin: 0, now: 7 })],
  ["a logout", () => Session.logout()],
])("the phone keeps the number and the token of a code until %s", async (_, end) => {
  // Needed before `keep`, which starts the timer for the expiry.
  vi.useFakeTimers();
  const isKept = () => Config.keys.some((key) => key === "login.code");
  sentCodeStore.keep({ mobile: "13800138000", type: "login", token: "a" });
  await vi.advanceTimersByTimeAsync(smsCodeLifeMs - 1000);
  expect(isKept()).toBe(true);
  await end();
  expect(isKept()).toBe(false);
  vi.useRealTimers();
});
