import { expect, test, vi } from "vitest";
import { createTestUser } from "../../server/testClient";
import * as messages from "./messages";
import "./warnings";

test("a writer who breaks the rules gets the warning for his role", () => {
  const [ann, ben] = [createTestUser().me, createTestUser({ role: 3 }).me];
  const orders = vi.spyOn(messages, "sendCommand");
  messages.sendMessage(ann.uid, ben.uid, "你去死吧");
  messages.sendMessage(ben.uid, ann.uid, "我们私下交易吧");
  messages.sendMessage(ann.uid, 100000001, "他叫我去死吧");
  messages.sendMessage(ann.uid, ben.uid, "在平台上交易，别转账");
  expect(orders.mock.calls).toEqual([
    [ann.uid, "chat.warning", { god: 0 }],
    [ben.uid, "chat.warning", { god: 1 }],
  ]);
});
