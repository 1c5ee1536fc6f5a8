/*
 * Runs the model against a fake native recorder, with no release of the button, so that only the
 * call can end the recording.
 */
import { expect, test, vi } from "vitest";
import { takeAudioFocus } from "../../../base/media/takeAudioFocus";
import { registerNative } from "../../../device/channel";
import { VoiceSession } from "../../../link/VoiceSession";
import { RecorderModel } from "./RecorderModel";

test("a recording silences other sounds, and an incoming call ends it and sends what was said until then", async () => {
  const clip = { duration: 2, base64: "bGE=", uri: "" };
  let end = (_: { success: boolean; data: typeof clip }) => {};
  registerNative("rongcloud", {
    methods: {
      // Stays pending like a real recording; `finishRecordVoice` resolves it through `end`.
      startRecordVoice: () => new Promise<Parameters<typeof end>[0]>((done) => (end = done)),
      finishRecordVoice: () => end({ success: true, data: clip }),
    },
  });
  const [onClip, hush] = [vi.fn(), vi.fn()];
  takeAudioFocus(hush);
  const model = new RecorderModel(onClip, new AbortController().signal);
  model.press();
  expect(hush).toHaveBeenCalledOnce();
  // Changes `isCalling`, to which the model reacts with `release`.
  VoiceSession.call(new AbortController().signal);
  // Polled, because the clip passes through several promises first.
  await expect.poll(() => onClip.mock.calls).toEqual([[clip]]);
  expect(model.state).toBe("rest");
});
