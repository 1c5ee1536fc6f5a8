/*
 * Runs the room's actions with `Xhr.postJson` and `Toast.show` replaced by spies, so these send
 * and display nothing. One test reads the address that an action asks for, the other counts the
 * toasts after a refusal.
 */
import { expect, test, vi } from "vitest";
import { Xhr } from "../../base/requests/Xhr";
import { Toast } from "../../kit/dialogs/Toast";
import { leaveQueue, roomApi } from "./roomApi";
import type { ChatRoomData } from "./session/ChatRoomData";
import { currentRoomBox } from "./session/currentRoomBox";

/** The local service accepts a path with or without its last slash. Others may redirect, and lose the form. */
test.each([
  ["room/setting/", () => roomApi.opSetting(7, "counter", -30)],
  ["room/defend/", () => roomApi.guardOffer(7, 1)],
  ["agora/report/", () => roomApi.reportVoices(7, [5, 6])],
  ["room/queue/", () => leaveQueue(7)],
  ["room/queue", () => roomApi.queue(7)],
])("a request to %s keeps its path as it is written", async (path, act) => {
  vi.spyOn(Toast, "show").mockReturnValue();
  const post = vi.spyOn(Xhr, "postJson").mockResolvedValue({ value: { success: true } } as never);
  await act();
  // `pathname` leaves out the query, so the `rid` that some paths add doesn't matter, while a lost
  // or added last slash fails.
  expect(new URL(`${post.mock.lastCall?.[0]}`).pathname).toBe(`/${path}`);
});

test("a user who has left the room is not told that he isn't there", async () => {
  const visit = new AbortController();
  vi.spyOn(currentRoomBox, "get").mockReturnValue({ life: visit.signal } as ChatRoomData);
  const show = vi.spyOn(Toast, "show").mockClear().mockReturnValue();
  vi.spyOn(Xhr, "postJson").mockResolvedValue({ value: { success: false, msg: "你不在房间内" } } as never);
  await roomApi.joinMic(7, 3);
  expect(show).toHaveBeenCalledExactlyOnceWith("你不在房间内");
  const late = roomApi.joinMic(7, 3);
  // The call took the room at its start and now waits for the reply. Afterwards it finds
  // `life.aborted` set and skips its toast, so the count stays at one.
  visit.abort();
  await late;
  expect(show).toHaveBeenCalledOnce();
});
