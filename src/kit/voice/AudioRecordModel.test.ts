/*
 * Runs the recording model with a fake recorder and fake timers, from press to release.
 */
import { expect, test, vi } from "vitest";
import type { VoiceRecording } from "../../device/VoiceRecording";
import { AudioRecordModel, type VoiceClip } from "./AudioRecordModel";

test("a clip lasts as long as the button is held, and is passed on once", async () => {
  vi.useFakeTimers();
  const file = new File([], "voice.webm");
  const clips: VoiceClip[] = [];
  const stop = vi.fn(async () => file);
  const start = async () => ({ level: 0, stop }) as unknown as VoiceRecording;
  const model = new AudioRecordModel(start, (clip) => clips.push(clip), new AbortController().signal);
  model.press();
  // Only whole seconds count: 65.5 of them make 65 ticks, and the started one is dropped.
  await vi.advanceTimersByTimeAsync(65_500);
  expect([model.status, model.seconds]).toEqual(["recording", 65]);
  // The first call sets "processing" before it waits for the file, so the second one returns
  // early.
  await Promise.all([model.release(), model.release()]); // released by two fingers at once
  expect(clips).toEqual([{ file, seconds: 65 }]);
  expect(stop).toHaveBeenCalledTimes(1);
});
