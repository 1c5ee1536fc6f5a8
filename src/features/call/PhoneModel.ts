import { makeAutoObservable, observableRef, runInAction } from "mobx";
import type { CommandName } from "../../../wire/im";
import type { AgoraDestoryReason } from "../../../wire/voice";
import { eventCenter } from "../../base/events";
import { AudioPlayHelper } from "../../base/media/AudioPlayHelper";
import { toInt, toItems, toMap } from "../../base/read";
import { Toast } from "../../kit/dialogs/Toast";
import { checkMicrophone } from "../../kit/voice/checkMicrophone";
import { Agora } from "../../link/Agora";
import { AgoraError } from "../../link/AgoraError";
import { keepAnswer } from "../../link/im/keepAnswer";
import { isMicrophoneSilent } from "../../link/isMicrophoneSilent";
import { joinVoice } from "../../link/joinVoice";
import { VoiceSession } from "../../link/VoiceSession";
import type { Entry } from "../../toolkit/PageStack";
import { joined } from "../../toolkit/signals";
import { after, every } from "../../toolkit/timers";
import { leaveCall, loadPeer } from "./callApi";
import { endingOf } from "./endings";
import { R } from "./R";
import type { Call } from "./register";
import { seeCall } from "./seeCall";

/** Called and not answered yet; waiting for the other one; talking; over, for whatever reason. */
type VideoConnectingStatus = "Init" | "Wait" | "Join" | "Error";

/** In milliseconds: so long the other one has to come. */
const patience = 30_000;
/** A voice, of 255. */
const audible = 20;

const askForMicrophone = () =>
  checkMicrophone({ text: R.string("call_need_microphone"), positive: R.string("call_open_settings") });

/** One call between two people. Whatever ends it first ends it once, and gives the reason. */
export class PhoneModel {
  status: VideoConnectingStatus;
  isMute = false;
  isHigh = false;
  peer = { name: "", icon: "" };
  /** So long both have talked, in seconds. */
  duration = 0;
  /** The other one is heard now. */
  isHeard = false;
  #heardAt = 0;
  #askedAt = Number.NEGATIVE_INFINITY;
  /** The other one's reason has come. */
  #isTold = false;
  readonly #met = new AbortController();
  readonly #over = new AbortController();

  constructor(readonly entry: Entry<Call>) {
    const { args, life } = entry;
    const { isActive, targetId, channelName } = args;
    this.status = isActive ? "Wait" : "Init";
    makeAutoObservable(this, { entry: false, peer: observableRef }, { autoBind: true });
    entry.mayLeave = this.mayLeave;
    life.addEventListener("abort", () => this.#over.abort(), { once: true });
    life.addEventListener("abort", () => leaveCall(channelName, "Unknown"), { once: true });
    eventCenter.addListener("im.cmd", this.hearCommand, life);
    eventCenter.addListener("event.logout", () => entry.close(), life);
    loadPeer(targetId, life).then(
      (peer) => runInAction(() => (this.peer = peer)),
      () => {}, // one can talk without a name
    );
    const alone = joined(this.#met.signal, this.#over.signal);
    AudioPlayHelper.ring(alone);
    after(patience, alone, () => this.#end("Timeout", R.string("call_no_answer")));
    const ending = endingOf(channelName);
    if (ending) this.hearCommand({ name: "leavel", data: ending });
    else if (isActive) this.#join();
  }

  get isOver() {
    return this.status === "Error";
  }

  receive() {
    this.status = "Wait";
    this.#join();
    seeCall(this.entry.args.targetId).catch(() => {});
  }

  /** Before the other one is there: the caller gives up, or the called one refuses. */
  reject() {
    const { isActive, targetId } = this.entry.args;
    this.#end(isActive ? "Cancel" : "Reject");
    if (!isActive) seeCall(targetId).catch(() => {});
  }

  /** A page is left by a slip of the thumb, a call is not: only the second one means it. */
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

  toggleMute() {
    this.isMute = !this.isMute;
    Agora.muteLocalAudioStream(this.isMute).catch(() => {});
  }

  toggleHigh() {
    this.isHigh = !this.isHigh;
    Agora.setEnableSpeakerphone(this.isHigh).catch(() => {});
  }

  /** The other one's reason may come just after his voice has gone. */
  hearCommand({ name, data }: { name: CommandName; data: unknown }) {
    const { channelName, reason, duration } = toMap(data);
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

  /** A room that the user is in falls silent for as long, and then goes on. One that he goes into meanwhile ends the call. */
  #join() {
    const { channelName: name, token } = this.entry.args;
    const begin = async (turn: AbortSignal) => {
      turn.addEventListener("abort", () => this.#end("Cancel"), { once: true });
      try {
        await joinVoice({ name, token, profile: 0, isLoud: this.isHigh });
        await Agora.enableAudioVolumeIndication(500, 3);
        await Agora.onMessageReceived(({ type, message }) => this.#hear(type, toMap(message)), turn);
      } catch (error) {
        console.warn("No voice", error);
        if (!turn.aborted) this.#end("Error", R.string("call_no_voice"));
      }
    };
    new VoiceSession(begin, this.#over.signal).join();
  }

  #hear(type: string, { uid, code, speakers }: Record<string, unknown>) {
    const isPeer = toInt(uid) === this.entry.args.targetId;
    if (type === "onUserJoined" && isPeer) this.#meet();
    else if (type === "onUserOffline" && isPeer) this.#part();
    else if (type === "onAudioVolumeIndication") this.#listen(speakers);
    else if (type === "onLeaveChannel")
      this.#end("Cancel"); // the channel has put us out
    else if (type === "onConnectionInterrupted") Toast.show(R.string("call_interrupted"));
    else if (isMicrophoneSilent(type, toInt(code))) askForMicrophone();
    else if (type === "onError") this.#complain(AgoraError[toInt(code)]);
  }

  #listen(speakers: unknown) {
    const { targetId } = this.entry.args;
    if (!toItems(speakers, ({ uid, volume }) => toInt(uid) === targetId && toInt(volume) >= audible).includes(true)) return;
    this.#heardAt = performance.now();
    runInAction(() => (this.isHeard = true));
  }

  #complain(error: (typeof AgoraError)[number] | undefined) {
    if (!error) return;
    Toast.show(error.message);
    if (error.level > 0) askForMicrophone();
  }

  /** He may come again after his line broke. */
  #meet() {
    if (this.#met.signal.aborted || this.#over.signal.aborted) return;
    this.#met.abort();
    runInAction(() => (this.status = "Join"));
    Agora.setEnableSpeakerphone(this.isHigh).catch(() => {});
    const since = performance.now();
    every(1000, this.#over.signal, () => {
      const now = performance.now();
      const duration = Math.floor((now - since) / 1000);
      runInAction(() => Object.assign(this, { duration, isHeard: now - this.#heardAt < 1500 }));
      this.#note(duration);
    });
  }

  /** Each phone counts, until the service says how long it was for both. */
  #note(duration: number) {
    if (duration > 0) keepAnswer(this.entry.args.messageId, { ok: 1, duration }).catch(reportError);
  }

  /** The page does not wait for a reason that is slow to come, but nobody's call ends without a word. */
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
    after(250, this.entry.life, () => this.entry.close());
  }
}
