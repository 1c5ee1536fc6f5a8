import { expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { Config } from "../../base/phone/Config";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import { askToRate } from "./askToRate";

await Config.init();
for (const name of ["/home", "/room"]) registerScreen(name as never, async () => ({ open: () => ({}), View: () => null }));

test("whoever talks in a room is asked later, and everybody once", async () => {
  const openEvaluate = vi.fn();
  registerManager("order", { openEvaluate });
  stack.open("/home" as never, {} as never);
  const room = stack.open("/room" as never, {} as never);
  await askToRate("7");
  expect(openEvaluate).not.toHaveBeenCalled();
  room.close();
  await Promise.all([askToRate("7"), askToRate("7"), askToRate("")]);
  expect(openEvaluate.mock.calls).toEqual([["7"]]);
});
