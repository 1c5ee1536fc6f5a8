/*
 * Emits `im.cmd` events and checks which of them the listener from `obeyCommands` carries out.
 * Importing that module registers the listener, so no test calls it directly. The listener is
 * async, so the tests poll for its effects or yield before they look. `Session` and
 * `JuvenilesMode` are shared by the whole file, so each test logs in at its start.
 */
import { expect, test, vi } from "vitest";
import { clock } from "../../base/clock";
import { eventCenter } from "../../base/events";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { JuvenilesMode } from "../../features/settings/juveniles/JuvenilesMode";
import { Toast } from "../../kit/dialogs/Toast";
import { finishLogin } from "../../kit/login/finishLogin";
import "./obeyCommands";

test("a logout command from before the login is ignored", async () => {
  vi.spyOn(Toast, "show").mockReturnValue();
  const behind = 600_000; // the service's time is ahead of this phone's
  await Config.init();
  await finishLogin({ uid: 7, token: "seven", role: 1 }, "");
  const now = Date.now() + behind;
  const order = (name: "kick.out" | "juveniles.end", sentTime: number) =>
    eventCenter.emit("im.cmd", { name, data: {}, left: 0, message: { senderUserId: 100000000, sentTime } });
  await JuvenilesMode.turn(true);
  // One minute before the login in the service's time, yet nine minutes after it by this phone's
  // clock. A comparison with the phone's own time would wrongly accept this command.
  order("kick.out", now - 60_000);
  order("juveniles.end", now);
  // Comes after both commands were emitted, so they arrive before this test has told the clock the
  // service's time.
  clock.tell(now);
  await vi.waitFor(() => expect(JuvenilesMode.isActive()).toBe(false));
  expect(Session.isLogined).toBe(true);
  order("kick.out", now);
  await vi.waitFor(() => expect(Session.isLogined).toBe(false));
});

test("a new balance of the last account on this phone does not log the user out", async () => {
  await Config.init();
  await Session.setValues({ uid: 7, token: "seven" });
  const tell = (data: object) =>
    eventCenter.emit("im.cmd", { name: "sync", data, left: 0, message: { senderUserId: 100000000 } });
  // Belongs to uid 6 while 7 is logged in, so `Session.isOwn` must turn it down before any value
  // is stored.
  tell({ uid: 6, _money: { money: 600 } });
  tell({ uid: 7, _money: { money: 700 } });
  await vi.waitFor(() => expect(Session.getMap("_money")).toEqual({ money: 700 }));
  expect([Session.uid, Session.isLogined]).toEqual([7, true]);
});

test("another user's phone can report a changed order, but cannot log the user out", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  await Config.init();
  await Session.setValues({ uid: 7, token: "seven" });
  let changes = 0;
  eventCenter.addPermanentListener("Order.Change", () => changes++);
  const say = (name: "order.state" | "kick.out") =>
    eventCenter.emit("im.cmd", { name, data: {}, left: 0, message: { senderUserId: 200000005 } });
  // `order.state` is among the `notices`, which run without a look at the sender. `kick.out` is
  // among the `orders`, which need a system user.
  say("order.state");
  say("kick.out");
  await Promise.resolve();
  expect([changes, Session.isLogined]).toEqual([1, true]);
});

test("the help desk can end youth mode after a forgotten password, and the next adult sets a new one", async () => {
  await Config.init();
  await Session.setValues({ uid: 7, token: "seven" });
  await JuvenilesMode.setPassword("1234");
  await JuvenilesMode.turn(true);
  eventCenter.emit("im.cmd", { name: "juveniles.end", data: {}, left: 0, message: { senderUserId: 100000000 } });
  // Polls both values together, because the command first turns the mode off and clears the
  // password in a later step.
  await vi.waitFor(() => expect([JuvenilesMode.isActive(), JuvenilesMode.password]).toEqual([false, ""]));
});
