import { expect, test } from "vitest";
import { eventCenter } from "../../base/events";
import { tellOrderChange } from "./orderChanges";

test("a step that the user takes is told once, and each one of the other side", () => {
  let changes = 0;
  eventCenter.addListener("Order.Change", () => changes++);
  const steps = [
    [17, "service_god", "answer", 1],
    [17, "service_god", "push", 1], // the same step
    [17, "service_reject", "push", 2],
    [17, "service_god", "push", 3], // the push was quicker
    [17, "service_god", "answer", 3],
    [18, "sent", "push", 4],
    [18, "sent", "push", 5], // now it is paid
  ] as const;
  for (const [oid, state, source, heard] of steps) {
    tellOrderChange(oid, state, source);
    expect(changes).toBe(heard);
  }
  tellOrderChange(19, "success", "answer");
  eventCenter.emit("im.conn.changed", "connected"); // its push was lost with the line
  tellOrderChange(19, "success", "push"); // the other side has rated
  expect(changes).toBe(8);
});
