import { takeAudioFocus } from "../../base/media/takeAudioFocus";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { VoiceClip } from "./AudioRecordModel";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/audioRecord": { args: object; gives: VoiceClip };
  }
}

registerScreen("/audioRecord", () => import("./AudioRecord"), { kind: "dialog" });

/** Lets the user record a clip. Resolves to undefined if he closes the dialog. */
export function recordVoice() {
  takeAudioFocus(); // or else playing sound would be heard in the clip
  return stack.push("/audioRecord", {});
}
