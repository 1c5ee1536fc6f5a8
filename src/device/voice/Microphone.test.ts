/*
 * Checks, with a faked permission request, that a track lost while muted is replaced only on
 * unmuting.
 */
import { expect, test, vi } from "vitest";
import { openMicrophone } from "../permissions";
import { Microphone } from "./Microphone";

vi.mock("../permissions", () => ({ openMicrophone: vi.fn() }));

test("a muted user whose headset is unplugged is asked for another microphone only when he unmutes", async () => {
  const track = { stop() {} } as MediaStreamTrack;
  vi.mocked(openMicrophone).mockResolvedValue({ getAudioTracks: () => [track] } as unknown as MediaStream);
  const microphone = new Microphone(vi.fn(), vi.fn(), vi.fn());
  await microphone.set(true, false);
  await microphone.set(true, true);
  // The handler drops the track before its first `await`, so the next line can check it without
  // waiting.
  track.onended?.({} as Event);
  expect([microphone.track, vi.mocked(openMicrophone).mock.calls.length]).toEqual([undefined, 1]);
  await microphone.set(true, false);
  expect(microphone.track).toBe(track);
});
