/*
 * Checks where PhoneBinding sends a user whom the operator cannot help, and which toast follows
 * each outcome of a tap. A registered fake plays the operator's native side, and a mocked
 * bindPhone plays the service.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../base/phone/Config";
import { registerNative } from "../../device/channel";
import { Toast } from "../../kit/dialogs/Toast";
import { bindPhone } from "./authApi";
import { PhoneBinding } from "./PhoneBinding";

vi.mock("./authApi", () => ({ bindPhone: vi.fn() }));
await Config.init();
const elsewhere = { toIdentity: vi.fn(), toNumber: vi.fn() };
const toast = vi.spyOn(Toast, "show").mockReturnValue();

// With no native side registered, init fails and the way is toNumber; an init that returns false
// leads to toIdentity. The row without a native side comes before one is registered.
test.each([
  [undefined, elsewhere.toNumber],
  [() => false, elsewhere.toIdentity],
])("without an operator the user types his number, and after its refusal he proves his identity: %s", async (init, way) => {
  if (init) registerNative("com.zolt.phone.auth", { methods: { init } });
  new PhoneBinding(new AbortController().signal, elsewhere);
  await expect.poll(() => way.mock.calls.length).toBe(1);
});

// The first three rows reach the service because they carry a token; in the third the error has no
// message, so the general text appears. Code 200020 stays silent, while code 1 and a missing
// response both ask the user to try later.
test.each([
  [{ code: "8000", token: "k" }, undefined, "绑定成功"],
  [{ resultCode: "6668", token: "k" }, new Error("该手机号已绑定其他账号"), "该手机号已绑定其他账号"],
  [{ resultCode: "6668", token: "k" }, new Error(""), "绑定失败"],
  [{ code: "200020" }, undefined, undefined],
  [{ code: "1" }, undefined, "绑定失败，请稍后再试"],
  [undefined, undefined, "绑定失败，请稍后再试"],
])("after the operator's response %j and the service's error %s the user reads %s", async (answer, refusal, text) => {
  toast.mockClear();
  vi.mocked(bindPhone).mockReset();
  if (refusal) vi.mocked(bindPhone).mockRejectedValue(refusal);
  // For the last row JSON.stringify returns undefined, so the native side answers with nothing at
  // all.
  const getLoginToken = () => JSON.stringify(answer);
  registerNative("com.zolt.phone.auth", { methods: { init: () => true, preLogin: () => "", getLoginToken } });
  const binding = new PhoneBinding(new AbortController().signal, elsewhere);
  // Until init has answered true, bind returns at once, so the constructor's preparation gets 20
  // ms first.
  await new Promise((later) => setTimeout(later, 20));
  await binding.bind();
  expect(toast.mock.calls[0]?.[0]).toBe(text);
});
