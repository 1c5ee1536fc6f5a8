import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { VoiceClip } from "./AudioRecordModel";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/audioRecord": { args: object; gives: VoiceClip };
  }
}

screen("/audioRecord", () => import("./AudioRecord"), { kind: "dialog" });

/** Lets the user speak. Gives nothing when the dialog was closed. */
export const recordVoice = (): Promise<VoiceClip | undefined> => stack.push("/audioRecord", {});
