/*
 * Checks where a guard's choice leads: to a seat, the queue, a purchase, a notice or nothing. Each
 * case describes a room by the user ids on its seats, and `choose` builds that room, runs
 * `displayDefendTypes` and names the first outcome that the mocks recorded. The expected values
 * are therefore short texts instead of calls.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { Toast } from "../../../kit/dialogs/Toast";
import { stack } from "../../../toolkit/stack";
import { joinQueue } from "../queue/joinQueue";
import { ChatRoomData } from "../session/ChatRoomData";
import { displayDefendTypes } from "./displayDefendTypes";

vi.mock("../queue/joinQueue", () => ({ joinQueue: vi.fn() }));
const sitDown = vi.fn();
const push = vi.spyOn(stack, "push").mockResolvedValue(undefined);
const toast = vi.spyOn(Toast, "show").mockReturnValue(undefined);
const choice = vi.spyOn(RadioBottomSheet, "show");

// Forgets the calls of the case before, because `choose` looks at the first call of each mock. The
// results set above for `push` and `toast` stay in place.
beforeEach(() => {
  vi.clearAllMocks();
});

/** The outcome of a choice, in a room with these users on its seats, the host first. */
async function choose(type: number | undefined, uids: number[], { mode = "auto", has = [1, 2, 3], wanted = 0, locked = 0 } = {}) {
  // A uid of 0 is an empty seat. By default the lock is on seat 0, the host's, which no type of
  // guard uses. With `locked: 3` and seats 3 and 4 empty, the unlocked one goes first, so the
  // guard sits on 4.
  const positions = uids.map((uid, position) => ({ uid, lock: position === locked }));
  const room = { rid: 7, config: { mode }, positions, voice: { sitDown }, life: new AbortController().signal };
  vi.spyOn(ChatRoomData, "instance", "get").mockReturnValue(room as never);
  choice.mockResolvedValue(type === undefined ? undefined : ({ type } as never));
  const defend = has.map((position) => ({ position, diff: "3天" }));
  await displayDefendTypes({ to: 1, name: "主播", defend, type: wanted });
  if (sitDown.mock.calls[0]) return `sits on ${sitDown.mock.calls[0][0]}`;
  if (push.mock.calls[0]) return `may buy ${(push.mock.calls[0][1] as unknown as { type: number }).type}`;
  return toast.mock.calls[0]?.[0] ?? (vi.mocked(joinQueue).mock.calls.length ? "queues" : "nothing");
}

// In the last case `wanted` is 1, so no dialog opens, and the purchase follows although the user
// already has type 1.
test.each([
  ["gold", 1, [1, 0, 0, 0, 0], {}, "sits on 1"],
  ["brass", 3, [1, 0, 0, 5, 0], {}, "sits on 4"],
  ["brass, with one seat locked", 3, [1, 0, 0, 0, 0], { locked: 3 }, "sits on 4"],
  ["brass, with both seats taken", 3, [1, 0, 0, 5, 6], {}, "此守护位已满，暂时无法上麦"],
  ["gold where people queue", 1, [1, 0, 0, 0, 0], { mode: "lock" }, "queues"],
  ["silver, which he does not have", 2, [1, 0, 0, 0, 0], { has: [1] }, "may buy 2"],
  ["nothing", undefined, [1, 0, 0, 0, 0], {}, "nothing"],
  ["to renew his type", undefined, [1, 5, 0, 0, 0], { wanted: 1 }, "may buy 1"],
])("a guard chooses %s", async (_, type, uids, facts, gives) => {
  expect(await choose(type, uids, facts)).toBe(gives);
});
