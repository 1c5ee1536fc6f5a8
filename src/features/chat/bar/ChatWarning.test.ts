/*
 * Drives the one shared `chatWarning` through fake timers and hand-made "im.cmd" events, with an
 * `AbortController` standing for each open chat. The state carries over from step to step, so
 * their order matters.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { eventCenter } from "../../../base/events";
import { chatWarning } from "./ChatWarning";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const warn = (senderUserId: string, data: unknown = {}) =>
  eventCenter.emit("im.cmd", { name: "chat.warning", data, left: 0, message: { senderUserId } });

test("a warning counts down once for all chats, pauses while none is open, and only a service account starts it", async () => {
  warn("100000000"); // ignored, as no chat is open
  const [one, other] = [new AbortController(), new AbortController()];
  chatWarning.watch(one.signal);
  chatWarning.watch(other.signal);
  warn("200000001");
  expect(chatWarning.left).toBe(0);
  warn("100000000", { god: 1 });
  // Two chats are open, yet 12 seconds take 12 off the 30, not 24.
  await vi.advanceTimersByTimeAsync(12_000);
  expect([chatWarning.left, chatWarning.rules.url.slice(-2)]).toEqual([18, "k3"]);
  one.abort();
  other.abort();
  // With both chats gone the minute takes nothing off, so the 17 seconds below leave 18 - 17 = 1.
  await vi.advanceTimersByTimeAsync(60_000);
  const next = new AbortController();
  chatWarning.watch(next.signal);
  await vi.advanceTimersByTimeAsync(17_000);
  expect(chatWarning.left).toBe(1);
  // Longer than the one second left: the count has to stop at 0 and not go negative.
  await vi.advanceTimersByTimeAsync(9000);
  expect(chatWarning.left).toBe(0);
  next.abort();
});
