import { action, observable } from "mobx";
import { deployment } from "../base/deployment";
import { runAfter } from "../toolkit/timers";
import { ActiveSet } from "./ActiveSet";
import { Agora } from "./Agora";
import { joinVoice, type VoiceChannel } from "./joinVoice";
import { MicrophoneGate } from "./MicrophoneGate";

interface VoiceUser {
  /** As long as it may want to talk. */
  life: AbortSignal;
  /** He only goes on where he was before his page loaded anew: whoever has the engine by then keeps it. */
  isBack?: boolean | undefined;
  /** Where to, asked for at each way in. */
  channel(): VoiceChannel;
  /** Whether its user wants to be heard, as far as he may speak there. Observed. */
  wants(): boolean;
  /** What the engine tells, once `air` knows it. */
  handleEngineEvent(type: string, message: unknown): void;
  /** There is no way in. Another one is tried after a while. */
  fail(): void;
}

/** In the order in which their users wanted them; those who are only back come first. */
const sessions = observable.array<VoiceSession>([], { deep: false });
const calls = new ActiveSet();

/**
 * The phone has one voice engine. A room, a call or a game holds a session for as long as it may want to talk: the newest
 * one has the engine, and when it ends, the one before gets it back.
 */
export class VoiceSession {
  readonly air: MicrophoneGate;
  readonly #user: VoiceUser;
  #turn: AbortController | undefined;
  private isWanted = false;

  /** A room, a call or a game goes on, whatever page is open. */
  static get isAnyOpen() {
    return sessions.length > 0;
  }

  /** From the first ring to the end of a call's page: nothing else may take the engine by itself. */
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
    Agora.startEngineWithAppId(deployment.voiceAppId).catch(() => {}); // it makes itself ready while its user is on his way in
  }

  /** Also anew, when the old way in is shut. While another session has the engine, that waits for the next turn. */
  join() {
    this.isWanted = true;
    if (sessions.at(-1) !== this) return;
    this.#leave(); // engines let nobody in twice
    this.#turn = new AbortController();
    this.air.follow("joins");
    void this.#enter(this.#turn.signal);
  }

  /** Nobody may listen sooner, for the channel that was left says so, nor be heard sooner, for he would not learn of a refusal. */
  async #enter(turn: AbortSignal) {
    const { channel, handleEngineEvent, fail } = this.#user;
    let isOld = true;
    const pass = ({ type, message }: { type: string; message: unknown }) => {
      if (type === "onJoinChannelSuccess" || type === "onError") isOld = false;
      if (isOld && type === "onLeaveChannel") return; // some engines are slow to say so of the channel before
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

  /** Calls to the engine run in their order, so the next one's join comes after this. */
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
