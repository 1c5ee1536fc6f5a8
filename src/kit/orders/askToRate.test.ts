import { expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { Config, type ConfigKey } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { askToRate } from "./askToRate";

await Config.init();
for (const name of ["/home", "/room"]) registerScreen(name as never, async () => ({ open: () => ({}), View: () => null }));

test("the user is asked to rate an order once, and not while he is in a room", async () => {
  const openEvaluate = vi.fn();
  registerManager("order", { openEvaluate });
  stack.open("/home" as never, {} as never);
  const room = stack.open("/room" as never, {} as never);
  await askToRate("7");
  expect(openEvaluate).not.toHaveBeenCalled();
  room.close();
  await Promise.all([askToRate("7"), askToRate("7"), askToRate("")]);
  for (const order of ["8", "7"] as const) await askToRate(order);
  expect(openEvaluate.mock.calls).toEqual([["7"], ["8"]]);
});

test("each side of an order is asked on the same phone, and not again after a restart", async () => {
  const openEvaluate = vi.fn();
  registerManager("order", { openEvaluate });
  await Session.setValues({ uid: 1, token: "one" });
  await askToRate("11");
  Session.logout();
  await Session.setValues({ uid: 2, token: "two" });
  await Config.set("order.notvote.last" as ConfigKey, "10"); // as older versions stored it
  for (const order of ["11", "12"] as const) await askToRate(order);
  expect(openEvaluate.mock.calls).toEqual([["11"], ["11"], ["12"]]);
  await Config.set("name", "阿柚"); // resolves once all earlier settings are stored

  vi.resetModules();
  const restarted = await import("./askToRate");
  await (await import("../../base/phone/Config")).Config.init();
  (await import("../../base/managers")).registerManager("order", { openEvaluate });
  for (const order of ["10", "11", "12", "13"] as const) await restarted.askToRate(order);
  expect(openEvaluate.mock.calls.slice(3)).toEqual([["13"]]);
});
