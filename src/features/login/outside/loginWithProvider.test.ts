/*
 * Runs loginWithProvider against a simulated WeChat and a mocked `ask`, and checks the session,
 * the toasts, the calls of onError and the page stack. The fake app stores the listener in `tell`
 * and the request's state in `state`, and pauses the app as if the user had left it. A test then
 * sends a response through `tell` and sets the app to "resumed", in the order that its case needs.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { Util } from "../../../base/phone/Util";
import { Session } from "../../../base/session/Session";
import { registerNative } from "../../../device/channel";
import { Toast } from "../../../kit/dialogs/Toast";
import { registerScreen } from "../../../toolkit/PageStack";
import { stack } from "../../../toolkit/stack";
import { sleep } from "../../../toolkit/timers";
import { loginWithProvider } from "./loginWithProvider";

const ask = vi.hoisted(() => vi.fn());
// Only `ask` is replaced, and the rest of the module stays real.
vi.mock("../../../base/requests/ask", async (original) => ({ ...(await original<object>()), ask }));
const said = vi.spyOn(Toast, "show").mockReturnValue();

/** WeChat's way to send a response, and the `state` of the request that it got. */
let tell = (_: object) => {};
let state = "";
registerNative("wechat", {
  methods: {
    registerApp: () => true,
    isInstalled: () => true,
    sendAuth(question: { state: string }) {
      state = question.state;
      Util.appState = "paused";
    },
  },
  // `void` keeps the assigned listener from becoming the return value.
  listen: (listener) => void (tell = listener),
});
registerNative("default_method_channel", { methods: { getMetadata: () => "wx" } });

beforeAll(async () => {
  await Config.init();
  registerScreen("/" as never, async () => ({ open: () => ({}), View: () => null }));
  stack.open("/" as never, {} as never);
});
beforeEach(() => {
  Session.logout();
  // An empty state means that no request has reached WeChat yet, which is what the tests poll for.
  state = "";
  // Forgets the recorded calls but keeps the mocked return value of Toast.show.
  vi.clearAllMocks();
});

const account = { uid: 7, token: "new", role: 1 };

/** Logs in by WeChat: leaves the app, gets the response, and comes back. */
async function visit(answer: () => object | undefined | Promise<object>) {
  const onError = vi.fn();
  const done = loginWithProvider("wechat", { onError });
  await expect.poll(() => state).not.toBe("");
  // Called only now, so that an answer can contain the state of this very request.
  const given = await answer();
  if (given) tell(given);
  Util.appState = "resumed";
  await done;
  expect(stack.entries).toHaveLength(1); // no loading dialog is left
  return { texts: said.mock.calls.map(([text]) => text).filter(Boolean), failed: onError.mock.calls.length };
}

/**
 * The response comes a moment after the return, well within the second for which
 * untilLoginAbandoned still waits.
 */
async function afterReturn(answer: object) {
  Util.appState = "resumed";
  await sleep(1);
  return answer;
}

// The columns are the case, WeChat's response, the service's reply, the expected uid and the
// expected toast. A refusal and a missing response show no text, but still count as failed.
test.each([
  ["agrees", () => ({ errCode: 0, code: "a&b", state }), account, 7, "登录成功了"],
  ["is back before his response", () => afterReturn({ errCode: 0, code: "a&b", state }), account, 7, "登录成功了"],
  ["refuses", () => ({ errCode: -4, state }), account, 0, undefined],
  ["returns without a response", () => undefined, account, 0, undefined],
  ["answers another request", () => ({ errCode: 0, code: "x", state: "other" }), account, 0, "授权信息无效，请重新登录"],
  ["agrees, but the service has no account", () => ({ errCode: 0, code: "x", state }), { uid: 7 }, 0, "登录失败"],
])("a login by WeChat whose user %s", async (_, answer, reply, uid, text) => {
  ask.mockResolvedValue(reply);
  // onError is expected once if nobody is logged in and not at all otherwise: uid 0 gives 1, uid 7
  // gives 0.
  expect(await visit(answer)).toEqual({ texts: text ? [text] : [], failed: Number(!uid) });
  expect(Session.uid).toBe(uid);
  // The code has to reach `ask` unescaped, which the "&" in it would reveal.
  if (uid) expect(ask).toHaveBeenCalledWith("account/wechatLogin", expect.objectContaining({ query: { v: 1, code: "a&b" } }));
});

test("a login attempt that was ended by a new one shows nothing any more", async () => {
  let answer = (_: object) => {};
  // The first attempt's request hangs until `answer` is called, and the second one gets uid 8 at
  // once.
  ask.mockReturnValueOnce(new Promise((done) => (answer = done))).mockResolvedValueOnce({ ...account, uid: 8 });
  const onComplete = vi.fn(() => true);
  const first = loginWithProvider("wechat", { type: "bind", onComplete });
  await expect.poll(() => state).not.toBe("");
  tell({ errCode: 0, code: "x", state });
  Util.appState = "resumed";
  await expect.poll(() => ask).toHaveBeenCalled();
  // Without this, visit() would take the first attempt's state for that of the second.
  state = "";
  await visit(() => ({ errCode: 0, code: "y", state }));
  // The late reply meets an aborted attempt, so uid 7 must not replace uid 8.
  answer(account);
  await first;
  expect(onComplete).not.toHaveBeenCalled();
  expect(Session.uid).toBe(8);
});

test("a user who goes back while the service checks his login stays a guest, and can choose another way", async () => {
  let answer = (_: object) => {};
  ask.mockReturnValueOnce(new Promise((done) => (answer = done)));
  const onError = vi.fn();
  const attempt = loginWithProvider("wechat", { onError });
  await expect.poll(() => state).not.toBe("");
  tell({ errCode: 0, code: "x", state });
  Util.appState = "resumed";
  await expect.poll(() => ask).toHaveBeenCalled();
  // Going back closes the loading dialog and gives the login up, which is allowed because the type
  // is "login" by default.
  stack.back();
  answer(account);
  await attempt;
  // Giving up is no failure to report, so onError is not called.
  expect([Session.uid, stack.entries.length, onError.mock.calls]).toEqual([0, 1, []]);
});
