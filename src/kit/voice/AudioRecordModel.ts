import { makeAutoObservable, reaction, runInAction } from "mobx";
import type { VoiceRecording } from "../../device/VoiceRecording";
import { recordings } from "../../link/recordings";
import { VoiceSession } from "../../link/VoiceSession";
import { anySignal } from "../../toolkit/anySignal";
import type { SafePromise } from "../../toolkit/SafePromise";
import { sleep } from "../../toolkit/timers";
import { Toast } from "../dialogs/Toast";
import { R } from "./R";

export interface VoiceClip {
  file: File;
  /** Whole seconds, at least 1. */
  seconds: number;
}

type Status = "idle" | "recording" | "processing" | "failed";

/** Records while the button is held. A clip of at least a second is passed on. */
export class AudioRecordModel {
  status: Status = "idle";
  seconds = 0;
  take: VoiceRecording | undefined;
  #press: AbortController | undefined;
  readonly #life: AbortSignal;
  readonly #start: (life: AbortSignal) => Promise<VoiceRecording | "permission_granted">;
  readonly #onCompleted: (clip: VoiceClip) => void;

  constructor(start: typeof VoiceRecording.start, onCompleted: (clip: VoiceClip) => void, life: AbortSignal) {
    this.#start = start;
    this.#onCompleted = onCompleted;
    this.#life = life;
    makeAutoObservable(this, { take: false }, { autoBind: true });
    reaction(() => VoiceSession.isCalling, this.release, { signal: life });
  }

  /** Keeps the dialog open during a recording. */
  mayLeave() {
    if (this.#press) Toast.show(R.string("voice_recording"));
    return !this.#press;
  }

  press(): SafePromise;
  async press() {
    if (this.#press || this.status === "processing") return;
    const press = new AbortController();
    const life = anySignal(this.#life, press.signal);
    this.#press = press;
    recordings.begin(life);
    this.seconds = 0;
    try {
      const take = await this.#start(life);
      if (take === "permission_granted") return this.#drop();
      runInAction(() => {
        this.take = take;
        this.status = "recording";
      });
      for (;;) {
        await sleep(1000, life);
        runInAction(() => this.seconds++);
      }
    } catch {
      if (life.aborted) return;
      this.#drop("failed");
      Toast.show(R.string("base_record_failed"));
    }
  }

  /** Ends the recording. One that has not started yet is aborted, so that no microphone stays open. */
  async release() {
    const { take, seconds } = this;
    if (!this.#press || this.status === "processing") return;
    if (!take || seconds < 1) return this.#drop("failed");
    this.status = "processing";
    try {
      const file = await take.stop();
      this.#drop("processing");
      this.#onCompleted({ file, seconds });
    } catch {
      this.#drop("failed");
    }
  }

  /** Drops the recording when the system takes over the touch, for a call or a gesture of its own. */
  cancel() {
    if (this.#press) this.#drop();
  }

  #drop(status: Status = "idle") {
    this.#press?.abort();
    this.#press = undefined;
    runInAction(() => {
      this.take = undefined;
      this.status = status;
    });
    if (status !== "failed") return;
    const rest = async () => {
      await sleep(1500, this.#life);
      runInAction(() => this.status === "failed" && (this.status = "idle"));
    };
    rest().catch(() => {});
  }
}
