import { expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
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
