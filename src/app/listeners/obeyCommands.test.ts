import { expect, test, vi } from "vitest";
import { eventCenter } from "../../base/events";
import { Config } from "../../base/phone/Config";
import { Session } from "../../base/session/Session";
import "./obeyCommands";

test("a companion's phone may tell that an order has changed, and log nobody out", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  await Config.init();
  await Session.setValues({ uid: 7, token: "seven" });
  let changes = 0;
  eventCenter.addListener("Order.Change", () => changes++);
  const say = (name: "order.state" | "kick.out") =>
    eventCenter.emit("im.cmd", { name, data: {}, left: 0, message: { senderUserId: 200000005 } });
  say("order.state");
  say("kick.out");
  await Promise.resolve();
  expect([changes, Session.isLogined]).toEqual([1, true]);
});
