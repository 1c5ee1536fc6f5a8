import { action, observable } from "mobx";
import { deployment } from "../base/deployment";
import { runAfter } from "../toolkit/timers";
import { ActiveSet } from "./ActiveSet";
import { Agora } from "./Agora";
import { joinVoice, type VoiceChannel } from "./joinVoice";
import { MicrophoneGate } from "./MicrophoneGate";

interface VoiceUser {
  /** Aborted when the user can no longer want to speak, such as at the end of a call. */
  life: AbortSignal;
  /** Whether the user continues after a reload of the page. Another session that has the engine then keeps it. */
  isBack?: boolean | undefined;
  /** The channel to join. Read at each attempt. */
  channel(): VoiceChannel;
  /** Whether the user wants to be heard, and may speak in the channel. Observable. */
  wants(): boolean;
  /** Gets the engine's events, after `air` has handled them. */
  handleEngineEvent(type: string, message: unknown): void;
  /** Called when the channel cannot be joined. Another attempt follows after a while. */
  fail(): void;
}

/** All sessions, the newest last. Those with `isBack` are put first. */
const sessions = observable.array<VoiceSession>([], { deep: false });
const calls = new ActiveSet();

/**
 * A claim to the phone's only voice engine, held by a room, a call or a game while its user may want to speak. The newest
 * session has the engine; when it ends, the one before gets it back.
 */
export class VoiceSession {
  readonly air: MicrophoneGate;
  readonly #user: VoiceUser;
  #turn: AbortController | undefined;
  private isWanted = false;

  /** Whether a room, a call or a game is running, whatever page is open. */
  static get isAnyOpen() {
    return sessions.length > 0;
  }

  /** Whether a call is running, from its first ring until its page closes. Nothing else may then take the engine. */
  static get isCalling() {
    return calls.isAny;
  }

  static call(life: AbortSignal) {
    calls.begin(life);
  }

  constructor(user: VoiceUser) {
    this.#user = user;
    this.air = new MicrophoneGate(user.wants, user.life);
    if (user.isBack && sessions.length) action(() => sessions.unshift(this))();
    else this.#lead();
    user.life.addEventListener("abort", () => this.#end(), { once: true });
  }

  #lead() {
    sessions.at(-1)?.rest();
    action(() => sessions.push(this))();
    // loads the engine early, while the request to enter is still running
    Agora.startEngineWithAppId(deployment.voiceAppId).catch(() => {});
  }

  /** Joins the channel, also again after a refusal. Waits while another session has the engine. */
  join() {
    this.isWanted = true;
    if (sessions.at(-1) !== this) return;
    this.#leave(); // engines do not join a channel twice
    this.#turn = new AbortController();
    this.air.follow("joins");
    void this.#enter(this.#turn.signal);
  }

  /** Joins the channel. Listens only afterwards, as the old channel still sends events, and then opens the microphone. */
  async #enter(turn: AbortSignal) {
    const { channel, handleEngineEvent, fail } = this.#user;
    let isOld = true;
    const pass = ({ type, message }: { type: string; message: unknown }) => {
      if (type === "onJoinChannelSuccess" || type === "onError") isOld = false;
      if (isOld && type === "onLeaveChannel") return; // some engines report late that they have left the old channel
      this.air.handleMessage(type, message);
      handleEngineEvent(type, message);
    };
    try {
      await joinVoice(channel());
      await Agora.onMessageReceived(pass, turn);
      if (!turn.aborted) this.air.follow("is here");
    } catch (error) {
      console.warn("No voice", error);
      if (turn.aborted) return;
      fail();
      runAfter(3000, turn, () => this.join());
    }
  }

  /** Releases the voice engine. The engine's calls run in order, so the next session joins after this. */
  private rest() {
    if (this !== sessions.at(-1)) return;
    this.air.follow("elsewhere");
    this.#leave();
    Agora.destroy().catch(() => {});
  }

  #leave() {
    if (this.#turn) Agora.leaveChannel().catch(() => {});
    this.#turn?.abort();
    this.#turn = undefined;
  }

  #end() {
    this.rest();
    const isLast = sessions.at(-1) === this;
    action(() => sessions.remove(this))();
    const next = sessions.at(-1);
    if (isLast && next?.isWanted) next.join();
  }
}
