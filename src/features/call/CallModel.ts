import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { CommandName } from "../../../wire/im";
import type { AgoraDestoryReason } from "../../../wire/voice";
import { eventCenter } from "../../base/events";
import { AudioPlayHelper } from "../../base/media/AudioPlayHelper";
import { takeAudioFocus } from "../../base/media/takeAudioFocus";
import { toInt, toObject } from "../../base/read";
import { Toast } from "../../kit/dialogs/Toast";
import { saveMessageAnswer } from "../../link/im/saveMessageAnswer";
import { VoiceSession } from "../../link/VoiceSession";
import { anySignal } from "../../toolkit/anySignal";
import type { Entry } from "../../toolkit/PageStack";
import { runAfter, runEvery } from "../../toolkit/timers";
import { CallVoice } from "./CallVoice";
import { leaveCall, loadCallPeer } from "./callApi";
import { callEndingOf } from "./callEndingOf";
import { markCallRead } from "./markCallRead";
import { R } from "./R";
import type { CallScreenArgs } from "./register";

/** "Init": called, not answered yet. "Wait": waiting for the other side. "Join": talking. "Error": over, for any reason. */
type VideoConnectingStatus = "Init" | "Wait" | "Join" | "Error";

/** How long the other side has to answer, in milliseconds. */
const patience = 30_000;

/** One call between two people. Whatever ends it first gives the reason, and later reasons are ignored. */
export class CallModel {
  status: VideoConnectingStatus;
  peer = { name: "", icon: "" };
  /** How long both have talked, in seconds. */
  duration = 0;
  readonly voice: CallVoice;
  #askedAt = Number.NEGATIVE_INFINITY;
  /** Whether the user has been told why the other side ended the call. */
  #isTold = false;
  readonly #met = new AbortController();
  readonly #over = new AbortController();

  constructor(readonly entry: Entry<CallScreenArgs>) {
    const { args, life } = entry;
    const { isActive, targetId, channelName } = args;
    this.status = isActive ? "Wait" : "Init";
    const voices = { meet: () => this.#meet(), part: () => this.#part(), end: this.#end.bind(this) };
    this.voice = new CallVoice(args, voices, this.#over.signal);
    makeAutoObservable(this, { entry: false, voice: false, peer: observableRef }, { autoBind: true });
    entry.mayLeave = this.mayLeave;
    VoiceSession.call(life);
    takeAudioFocus(); // or else the other side would hear what was playing
    life.addEventListener("abort", () => this.#over.abort(), { once: true });
    life.addEventListener("abort", () => leaveCall(channelName, "Unknown"), { once: true });
    eventCenter.addListener("im.cmd", this.hearCommand, life);
    eventCenter.addListener("event.logout", () => entry.close(), life);
    loadCallPeer(targetId, life).then(
      (peer) => runInAction(() => (this.peer = peer)),
      () => {}, // a call works without a name
    );
    const alone = anySignal(this.#met.signal, this.#over.signal);
    AudioPlayHelper.ring(alone);
    runAfter(patience, alone, () => this.#end("Timeout", R.string("call_no_answer")));
    const ending = callEndingOf(channelName);
    if (ending) this.hearCommand({ name: "leavel", data: ending });
    else if (isActive) this.voice.join();
  }

  get isOver() {
    return this.status === "Error";
  }

  receive() {
    this.status = "Wait";
    this.voice.join();
    markCallRead(this.entry.args.targetId).catch(() => {});
  }

  /** Ends a call before it is connected: the caller cancels it, or the called person refuses it. */
  reject() {
    const { isActive, targetId } = this.entry.args;
    this.#end(isActive ? "Cancel" : "Reject");
    if (!isActive) markCallRead(targetId).catch(() => {});
  }

  /** Lets the user leave only with a second "back" within a few seconds, because the first may be a mistake. */
  mayLeave() {
    const now = performance.now();
    if (this.isOver || now - this.#askedAt < 3500) return true;
    this.#askedAt = now;
    Toast.show(R.string("call_back_again"));
    return false;
  }

  hangUp() {
    this.#end("Cancel");
  }

  /** Handles the message that tells why the other side has left. It may arrive just after the other side's voice has gone. */
  hearCommand({ name, data }: { name: CommandName; data: unknown }) {
    const { channelName, reason, duration } = toObject(data);
    if (name !== "leavel" || channelName !== this.entry.args.channelName) return;
    this.#end("Cancel");
    this.#note(toInt(duration));
    this.#tell(toInt(reason));
  }

  #tell(reason: number) {
    const ends = R.array("call_ends");
    if (!this.#isTold) Toast.show(ends[reason] ?? ends[0] ?? "");
    this.#isTold = true;
  }

  /** Starts counting when the other side joins. It may join again after a lost connection. */
  #meet() {
    if (this.#met.signal.aborted || this.#over.signal.aborted) return;
    this.#met.abort();
    runInAction(() => (this.status = "Join"));
    this.voice.useLoudspeaker();
    const since = performance.now();
    runEvery(1000, this.#over.signal, () => {
      const duration = Math.floor((performance.now() - since) / 1000);
      runInAction(() => (this.duration = duration));
      this.voice.forget();
      this.#note(duration);
    });
  }

  /** Stores the duration. Each phone counts by itself, until the service tells the duration for both. */
  #note(duration: number) {
    if (duration > 0) saveMessageAnswer(this.entry.args.messageId, { ok: 1, duration }).catch(reportError);
  }

  /** Ends the call when the other side's voice has gone. If no reason arrives in time, a general text is shown. */
  #part() {
    if (this.#over.signal.aborted) return;
    this.entry.life.addEventListener("abort", () => this.#tell(0), { once: true });
    this.#end("Cancel");
  }

  #end(reason: AgoraDestoryReason, text?: string) {
    if (this.#over.signal.aborted) return;
    runInAction(() => (this.status = "Error"));
    this.#over.abort();
    void leaveCall(this.entry.args.channelName, reason).then((duration) => this.#note(duration));
    if (text) Toast.show(text);
    runAfter(250, this.entry.life, () => this.entry.close());
  }
}
