import { makeAutoObservable, reaction, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { takeAudioFocus } from "../../../base/media/takeAudioFocus";
import { toBool, toInt, toObject, toText } from "../../../base/read";
import { Toast } from "../../../kit/dialogs/Toast";
import { Rongcloud } from "../../../link/im/Rongcloud";
import { recordings } from "../../../link/recordings";
import { VoiceSession } from "../../../link/VoiceSession";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { R } from "../R";
import type { RecordedVoice } from "./MessageSender";

const maxSeconds = 60;

/** Records while the finger holds the button. Released above it, the recording is discarded. */
export class RecorderModel {
  state: "rest" | "records" | "out" = "rest";
  seconds = 0;
  /** The recording under the finger. An earlier one may still be on its way to `onClip`. */
  #recording: { isCancelled: boolean; end: AbortController } | undefined;

  constructor(
    readonly onClip: (clip: RecordedVoice) => unknown,
    life: AbortSignal,
  ) {
    makeAutoObservable(this, { onClip: false }, { autoBind: true });
    eventCenter.addListener("im.message.record.duration.changed", this.#tick, life);
    life.addEventListener("abort", () => this.release(), { once: true });
    reaction(() => VoiceSession.isCalling, this.release, { signal: life }); // ends the recording when a call begins or ends
  }

  press(): SafePromise;
  async press() {
    if (this.#recording) return;
    const recording = { isCancelled: false, end: new AbortController() };
    this.#recording = recording;
    recordings.begin(recording.end.signal);
    takeAudioFocus(); // or else other sounds would be recorded, too
    this.state = "records";
    const answer = toObject(await Rongcloud.startRecordVoice().catch(() => undefined));
    if (this.#recording === recording) this.#letGo(); // ended before the button was released, for example by an error
    if (recording.isCancelled) return;
    if (!toBool(answer.success)) return Toast.show(R.string("record_failed_has_mic_authority"));
    if (!answer.data) return; // released while the phone still asked for access to the microphone
    const { base64, duration, uri } = toObject(answer.data);
    if (toInt(duration) < 1) return Toast.show(R.string("record_time_too_short"));
    this.onClip({ base64: toText(base64), duration: toInt(duration), uri: toText(uri) });
  }

  /** Marks the recording for discarding while the finger is above the button. Beside or below it nothing changes. */
  move(isAbove: boolean) {
    if (this.state !== "rest") this.state = isAbove ? "out" : "records";
  }

  release() {
    if (this.state === "out") this.cancel();
    else if (this.#letGo()) Rongcloud.finishRecordVoice().catch(reportError);
  }

  cancel() {
    const recording = this.#letGo();
    if (!recording) return;
    recording.isCancelled = true;
    Rongcloud.cancelRecordVoice().catch(reportError);
    Toast.show(R.string("record_has_cancel"));
  }

  #letGo() {
    const recording = this.#recording;
    this.#recording = undefined;
    recording?.end.abort();
    runInAction(() => {
      this.state = "rest";
      this.seconds = 0;
    });
    return recording;
  }

  #tick = (seconds: string) => {
    if (!this.#recording) return;
    runInAction(() => (this.seconds = Math.floor(Number(seconds)) || 0));
    if (this.seconds >= maxSeconds) this.release();
  };
}
