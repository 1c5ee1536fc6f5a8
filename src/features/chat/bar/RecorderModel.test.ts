import { expect, test, vi } from "vitest";
import { registerNative } from "../../../device/channel";
import { VoiceSession } from "../../../link/VoiceSession";
import { RecorderModel } from "./RecorderModel";

test("a call ends a recording, also one that no finger holds: what was said until then is sent", async () => {
  const clip = { duration: 2, base64: "bGE=", uri: "" };
  let end = (_: object) => {};
  registerNative("rongcloud", {
    methods: {
      startRecordVoice: () => new Promise<object>((done) => (end = done)),
      finishRecordVoice: () => end({ success: true, data: clip }),
    },
  });
  const onClip = vi.fn();
  const model = new RecorderModel(onClip, new AbortController().signal);
  model.press();
  VoiceSession.call(new AbortController().signal);
  await expect.poll(() => onClip.mock.calls).toEqual([[clip]]);
  expect(model.state).toBe("rest");
});
