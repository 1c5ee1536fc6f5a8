import { expect, test, vi } from "vitest";
import { SmsForm } from "./SmsForm";

const sendVerifyCode = vi.hoisted(() => vi.fn(async (_mobile: string) => "sent"));
vi.mock("./smsApi", () => ({ sendVerifyCode }));

test.each([
  ["138****1114", "138****1114", true],
  ["138****1114", undefined, false],
  ["13800131114", undefined, true],
  ["1380013111", "1380013111", false],
])("a code for %s can be requested if the known number is %s: %s", async (mobile, to, isRight) => {
  const form = new SmsForm({ use: "login", ...(to && { to }) }, new AbortController().signal);
  form.typeMobile(mobile);
  sendVerifyCode.mockClear();
  await form.send.run();
  expect(sendVerifyCode.mock.calls.map(([asked]) => asked)).toEqual(isRight ? [mobile] : []);
  form.typeCode("1234");
  if (isRight) expect(form.read()).toEqual({ mobile, code: "1234" });
  else expect(form.read).toThrow();
});
