import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { getManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { Toast } from "../../kit/dialogs/Toast";
import { preloadScreen, registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { PhoneLoginModel } from "./phone/PhoneLoginModel";
import type { PhoneLoginVerifyModel } from "./phone/PhoneLoginVerifyModel";
import "./register";
// imported here, so that loading does not count towards a test's time limit
import "./phone/PhoneLoginScreen";
import "./phone/PhoneLoginVerifyScreen";
import "./profile/NickAvatarScreen";
import "./sheet/LoginSheet";

let account: Record<string, unknown>;
// Reads `account` when it is called, so a test has to set it before it types a complete code.
vi.mock("./loginApi", () => ({ loginByCode: async () => account }));
/**
 * Hoisted because vi.mock is moved above the other statements, and its factory puts this function
 * into the mocked module right away.
 */
const sendVerifyCode = vi.hoisted(() => vi.fn(async () => "sent"));
vi.mock("../../kit/login/smsApi", () => ({ sendVerifyCode }));
/**
 * Answers the latest request for the gifts. That request stays pending until a test calls this,
 * which lets the test decide what the visitor does in the meantime.
 */
let bringPack = () => {};
vi.mock("../../kit/prize/welcomePackApi", () => ({
  loadWelcomePack: () => new Promise((bring) => (bringPack = () => bring([{ num: 1, type: "gift", name: "玫瑰", image: "" }]))),
}));
vi.mock("../../device/clipboard", () => ({ readClipboard: async () => "" }));
vi.mock("../../base/reports/reports", () => ({ reportStatistics: async () => true }));

const page = async () => ({ open: () => ({}), View: () => null });
for (const name of ["/", "/setting", "/accountSetting", "/shop"]) registerScreen(name as never, page);
/**
 * Leaves dialogs out, so that a loading dialog which is still open does not disturb the
 * comparisons.
 */
const names = () => stack.entries.filter(({ screen: { kind } }) => kind !== "dialog").map(({ name }) => name);

let told: unknown[] = [];
beforeAll(async () => {
  await Config.init();
  stack.open("/" as never, {} as never);
  eventCenter.addPermanentListener("event.login", (who) => told.push(who));
});
beforeEach(() => {
  Session.logout();
  expect(names()).toEqual(["/"]); // logging out closes all pages
  told = [];
});

/** The model of the topmost screen with this name, once its code is loaded. */
const modelOf = <Model>(name: string) =>
  vi.waitFor(() => {
    // An entry that is absent or still loading ends in the error below, which makes waitFor try
    // again.
    const { content } = stack.entries.findLast((entry) => entry.name === name) ?? {};
    if (content?.is !== "ready") throw new Error(`${name} is not here`);
    return content.model as Model;
  });

/**
 * The role tells the two apart: with 1 the login pages close, with 0 the profile page opens on top
 * of them.
 */
const known = { uid: 7, token: "new", role: 1 };
const fresh = { uid: 8, token: "new", role: 0 };

// The columns are the purpose, the pages opened beforehand, the service's reply, the pages at the
// end and the login events. The third reply has no token, so the login pages stay and no event
// comes. A binding changes the account that is already logged in, so it emits no login event
// either.
test.each([
  ["login", ["/shop"], known, ["/", "/shop"], [{ origin: 0, now: 7 }]],
  ["login", ["/shop"], fresh, ["/", "/shop", "/login", "/loginVerify", "/loginProfile"], [{ origin: 0, now: 8 }]],
  ["login", ["/shop"], { uid: 7, role: 1 }, ["/", "/shop", "/login", "/loginVerify"], []],
  ["bind", ["/accountSetting", "/shop"], { token: "new" }, ["/", "/accountSetting", "/shop"], []],
  ["safe_bind", ["/setting"], { token: "new" }, ["/", "/setting"], []],
] as const)("a phone number for %s from %s with the account %o leads to %j", async (type, start, reply, end, events) => {
  account = reply;
  // A binding needs an account, and its old token shows later whether the reply's token was taken
  // over.
  if (type !== "login") await Session.setValues({ uid: 7, token: "old", role: 1 });
  for (const name of start) stack.open(name as never, {} as never);
  getManager("login").openPhoneLogin({ title: "", type });
  const phone = await modelOf<PhoneLoginModel>("/login");
  phone.setText("+86 138-0013-8000");
  // Not awaited, because next() waits for the verification page to close, and in some rows that
  // page stays open.
  void phone.next();
  const verify = await modelOf<PhoneLoginVerifyModel>("/loginVerify");
  // While the code is being requested, setText stores the digits but submits nothing, so the
  // message must come after that.
  await expect.poll(() => verify.isAsked).toBe(true);
  // The first group of exactly four digits is taken, here 1234, while the 10 is too short. A
  // complete code submits itself.
  verify.setText("【Quorin】验证码：1234，10分钟内有效");
  await expect.poll(names).toEqual(end);
  expect(told).toEqual(events);
  expect(Session.token).toBe("token" in reply ? "new" : undefined);
});

test("a user whose code came although the response got lost is told to request another one", async () => {
  // The model requests a code as soon as it is created. This failure leaves it without a token, so
  // the four digits typed below lead to the toast and not to a login.
  sendVerifyCode.mockRejectedValueOnce(new Error("服务器响应超时"));
  const toast = vi.spyOn(Toast, "show").mockReturnValue();
  const { close } = stack.open("/loginVerify", { mobile: "13800138000", type: "login" });
  const verify = await modelOf<PhoneLoginVerifyModel>("/loginVerify");
  await expect.poll(() => verify.send.busy).toBe(false);
  verify.setText("1234");
  expect(toast).toHaveBeenLastCalledWith("验证码已失效，请重新发送");
  toast.mockRestore();
  close();
});

test("a login sheet that cannot be dismissed stays until the user is logged in, and then closes only itself", async () => {
  getManager("login").show({ isBarrierDismissible: false });
  await modelOf("/loginSheet");
  // Neither going back nor a second show() may change anything: the list below has the sheet
  // exactly once.
  stack.back();
  getManager("login").show();
  stack.open("/shop" as never, {} as never);
  expect(names()).toEqual(["/", "/loginSheet", "/shop"]);
  // The sheet lies under /shop now, so it has to remove itself and not whatever is on top.
  eventCenter.emit("event.login", { origin: 0, now: 7 });
  expect(names()).toEqual(["/", "/shop"]);
});

test("closing the login sheet shows the gifts for a new account, but not over what the visitor has opened meanwhile", async () => {
  vi.spyOn(Util, "isAndroidVerify", "get").mockReturnValue(false);
  await preloadScreen("/loginPackage");
  // Looks at the entries themselves, because names() would hide a dialog.
  const offers = () => stack.entries.filter(({ name }) => name === "/loginPackage");
  const leaveSheet = async () => {
    getManager("login").show();
    await modelOf("/loginSheet");
    stack.back();
    await expect.poll(names).toEqual(["/"]);
  };
  await leaveSheet();
  stack.open("/shop" as never, {} as never);
  bringPack();
  // Lets the callbacks of the answered request run first. Polling for an empty list would succeed
  // at once and prove nothing.
  await new Promise(setImmediate);
  expect(offers()).toEqual([]);
  stack.back();
  await leaveSheet();
  bringPack();
  await expect.poll(offers).toHaveLength(1);
  offers()[0]?.close();
});

test("a login leads on to where the user was going, for a new account after its profile, which is asked for once", async () => {
  const next = vi.fn();
  getManager("login").show({ next });
  await modelOf("/loginSheet");
  await Session.setValues(fresh);
  eventCenter.emit("event.login", { origin: 0, now: 8 });
  // The second call must not open another profile page.
  for (let times = 0; times < 2; times++) getManager("login").openLoginProfile();
  expect(names()).toEqual(["/", "/loginProfile"]);
  expect(next).not.toHaveBeenCalled();
  await Session.setValues(known);
  // Stands for the end of the profile steps. It is emitted twice to show that `next` runs only
  // once.
  for (let times = 0; times < 2; times++) eventCenter.emit("Show.New.User.Package");
  expect(next).toHaveBeenCalledOnce();
});

test("a new user cannot go back while the page for name and picture loads, unless that fails", async () => {
  // The page's loader stays pending until the test rejects it through this function. Registering
  // it replaces the real profile page that earlier tests use, so this test belongs at the end.
  let fail = (_: Error) => {};
  registerScreen("/loginProfile", () => new Promise<never>((_, failed) => (fail = failed)));
  getManager("login").openLoginProfile();
  stack.back();
  await new Promise(setImmediate);
  expect(names()).toEqual(["/", "/loginProfile"]);
  fail(new Error("offline"));
  await new Promise(setImmediate);
  stack.back();
  await expect.poll(names).toEqual(["/"]);
});
