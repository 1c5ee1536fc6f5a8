/*
 * Checks which picture an emote's message leads to, and then the order and timing of a seat's
 * queue. Fake timers let the second test stop one millisecond before and after each limit.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Events } from "../../../base/events";
import type { ChatRoomData } from "../session/ChatRoomData";
import type { RoomEvents } from "../session/events";
import { roomEmoteUrl } from "./roomEmoteUrl";
import { SeatEmotes } from "./SeatEmotes";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const nameOf = (url = "") => /emote_new\/(.*)\.gif/.exec(url)?.[1];

test.each([
  [{ emote: "flower_new" }, "flower_new"],
  [{ emote: "dice", emote_data: [4] }, "dice_4"],
  [{ emote: "rand_new", emote_data: [] }, undefined],
  [{ emote: "rand_new" }, undefined],
  [{ emote: "card" }, undefined],
  [{ emote: "../../face/x" }, "face/x"],
])("%o plays %s", (extra, name) => {
  expect(nameOf(roomEmoteUrl(extra))).toBe(name);
});

test("emotes play one after the other, and only on their sender's seat", async () => {
  const room = { events: new Events<RoomEvents>() } as unknown as ChatRoomData;
  const emotes = new SeatEmotes(9);
  emotes.follow(room, new AbortController().signal);
  const send = (emote: string, sender = 9, uid = sender) => {
    const extra = { emote, emote_sender: sender, emote_position: 3 };
    room.events.emit("room.message", { type: "message", message: "", extra, user: { uid, name: "", portraitUri: "" } });
  };
  // Moves the fake clock and lets promises settle in between, which even the first emote needs:
  // `#play` starts in a `then`, so nothing is shown right after `send`.
  const shown = async (after: number) => {
    await vi.advanceTimersByTimeAsync(after);
    return nameOf(emotes.shown?.url);
  };
  send("a");
  send("b");
  send("c", 7);
  send("d", 9, 7); // forged: sent by user 7 as an emote of user 9
  expect(await shown(0)).toBe("a");
  emotes.shown?.done();
  // The pause after "a" lasts 500 ms: at 499 the seat is still empty, and one more millisecond
  // brings "b".
  expect(await shown(499)).toBeUndefined();
  expect(await shown(1)).toBe("b");
  // Nobody calls `done` for "b", so it goes when the limit of 7999 + 1 = 8000 ms is reached.
  expect(await shown(7999)).toBe("b");
  expect(await shown(1)).toBeUndefined();
  // Waits longer than the pause of 500 ms, so "c" or "d" would show by now if either had been
  // queued.
  expect(await shown(600)).toBeUndefined();
});
