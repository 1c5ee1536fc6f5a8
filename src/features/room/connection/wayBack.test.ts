/*
 * Checks that wayBack remembers a visitor's seat or queue when it is called, and asks for it when
 * the returned function runs.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../../base/session/Session";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { wayBack } from "./wayBack";

vi.mock("../roomApi", () => ({ roomApi: { queue: vi.fn(), joinMic: vi.fn() } }));

test.each([
  ["a seat", { position: { position: 3 } }, [[], [[7, 3]]]],
  ["a place in the queue", { wait: [0, 5] }, [[[7, false]], []]],
  ["a place in the boss's queue", { waitForBoss: [0] }, [[[7, true]], []]],
  ["nothing", { wait: [5] }, [[], []]],
])("who was given up while he slept asks for what he had: %s", async (_, had, asked) => {
  // The user is 0 here, so the queue [0, 5] holds him and [5] does not.
  vi.spyOn(Session, "uid", "get").mockReturnValue(0);
  vi.clearAllMocks();
  const room = { rid: 7, isMic: false, wait: [] as number[], waitForBoss: [] as number[], ...had };
  const goBack = wayBack(room as unknown as ChatRoomData);
  // The room forgets him before goBack runs, so a version that read the room only then would ask
  // for nothing and fail.
  Object.assign(room, { position: undefined, wait: [], waitForBoss: [] }); // as the room shows itself without him
  await goBack();
  expect([roomApi.queue, roomApi.joinMic].map((act) => vi.mocked(act).mock.calls.map((words) => words.slice(0, 2)))).toEqual(
    asked,
  );
});
