import { expect, test, vi } from "vitest";
import type { Take } from "../../device/Take";
import { AudioRecordModel, type VoiceClip } from "./AudioRecordModel";

test("a clip ends by itself after a minute", async () => {
  vi.useFakeTimers();
  const file = new File([], "voice.webm");
  const clips: VoiceClip[] = [];
  const start = async () => ({ level: 0, stop: async () => file }) as unknown as Take;
  const model = new AudioRecordModel(start, (clip) => clips.push(clip), new AbortController().signal);
  model.press();
  await vi.advanceTimersByTimeAsync(59_000);
  expect([model.status, model.seconds]).toEqual(["recording", 59]);
  await vi.advanceTimersByTimeAsync(5_000);
  model.release();
  expect(clips).toEqual([{ file, seconds: 60 }]);
});
