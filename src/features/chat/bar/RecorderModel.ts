import { makeAutoObservable, runInAction } from "mobx";
import { eventCenter } from "../../../base/events";
import { toBool, toInt, toMap, toText } from "../../../base/read";
import { Toast } from "../../../kit/Toast";
import { Rongcloud } from "../../../link/im/Rongcloud";
import { R } from "../R";
import type { Clip } from "./Outbox";

const longest = 60;

/** Records while the finger holds the button. Lifted above it, it throws the clip away. */
export class RecorderModel {
  state: "rest" | "records" | "out" = "rest";
  seconds = 0;
  #cancelled = false;
  #runs = false;

  constructor(
    readonly onClip: (clip: Clip) => unknown,
    life: AbortSignal,
  ) {
    makeAutoObservable(this, { onClip: false }, { autoBind: true });
    eventCenter.addListener("im.message.record.duration.changed", this.#tick, life);
    life.addEventListener("abort", () => this.release(), { once: true });
  }

  async press() {
    if (this.#runs) return;
    this.#runs = true;
    this.#cancelled = false;
    this.seconds = 0;
    this.state = "records";
    const answer = toMap(await Rongcloud.startRecordVoice().catch(() => undefined));
    this.#runs = false;
    runInAction(() => (this.state = "rest"));
    if (this.#cancelled) return;
    const { base64, duration, uri } = toMap(answer.data);
    if (!toBool(answer.success)) return Toast.show(R.string("record_failed"));
    if (toInt(duration) < 1) return Toast.show(R.string("record_time_too_short"));
    this.onClip({ base64: toText(base64), duration: toInt(duration), uri: toText(uri) });
  }

  /** Only what lies above the button counts. */
  move(isAbove: boolean) {
    if (this.state !== "rest") this.state = isAbove ? "out" : "records";
  }

  release() {
    if (this.state === "out") return this.cancel();
    this.state = "rest";
    if (this.#runs) Rongcloud.finishRecordVoice().catch(reportError);
  }

  cancel() {
    this.state = "rest";
    if (!this.#runs) return;
    this.#cancelled = true;
    Rongcloud.cancelRecordVoice().catch(reportError);
    Toast.show(R.string("record_has_cancel"));
  }

  #tick = (seconds: string) => {
    runInAction(() => (this.seconds = Math.floor(Number(seconds)) || 0));
    if (this.seconds >= longest) this.release();
  };
}
