/*
 * Follows the sequence numbers one listener gets while the speaker's own numbers jump.
 */
import { expect, test, vi } from "vitest";
import { ListenerTracks } from "./ListenerTracks";

test("packets for others leave no gap in a listener's numbers, and lost packets do", () => {
  vi.useFakeTimers({ toFake: ["performance"] });
  const ears = new ListenerTracks();
  const track = {};
  const numberOf = (sequenceNumber: number, ms: number, uid = 1) => {
    vi.advanceTimersByTime(ms);
    const sound = { payload: Buffer.alloc(0), sequenceNumber, timestamp: sequenceNumber * 960, volume: 0 };
    return ears.hear(uid, track, sound).numbers.sequenceNumber;
  };
  const first = numberOf(7, 0);
  // From 8 to 11 within 60 ms the gap of three stays, as for lost packets; after 80 seconds the
  // jump to 4000 counts as one step.
  expect([numberOf(8, 20), numberOf(11, 60), numberOf(4000, 80_000)]).toEqual([first + 1, first + 4, first + 5]);
  vi.useRealTimers();
});
