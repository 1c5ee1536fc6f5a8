import { action, observable } from "mobx";
import { deployment } from "../base/deployment";
import { Agora } from "./Agora";

/** In the order in which their users wanted them. */
const sessions = observable.array<VoiceSession>([], { deep: false });

/**
 * The phone has one voice engine. A room, a call or a game holds a session for as long as it may want to talk: the newest
 * one has the engine, and when it ends, the one before gets it back.
 */
export class VoiceSession {
  readonly #begin: (turn: AbortSignal) => unknown;
  #turn: AbortController | undefined;
  private isWanted = false;
  private hasEngine = true;

  /** A room, a call or a game goes on, whatever page is open. */
  static get isAnyOpen() {
    return sessions.length > 0;
  }

  /** `begin` sets the engine up and joins, each time that it is ours. Its signal ends when another session has it. */
  constructor(begin: (turn: AbortSignal) => unknown, life: AbortSignal) {
    this.#begin = begin;
    sessions.at(-1)?.rest();
    action(() => sessions.push(this))();
    Agora.startEngineWithAppId(deployment.voiceAppId).catch(() => {}); // it makes itself ready while its user is on his way in
    life.addEventListener("abort", () => this.#end(), { once: true });
  }

  /** Also anew, when the old way in is shut. While another session has the engine, that waits for the next turn. */
  join() {
    this.isWanted = true;
    if (sessions.at(-1) !== this) return;
    this.hasEngine = true;
    this.#turn?.abort();
    this.#turn = new AbortController();
    this.#begin(this.#turn.signal);
  }

  /** Calls to the engine run in their order, so the next one's join comes after this. */
  private rest() {
    if (!this.hasEngine) return;
    this.hasEngine = false;
    if (this.#turn) Agora.leaveChannel().catch(() => {});
    this.#turn?.abort();
    this.#turn = undefined;
    Agora.destroy().catch(() => {});
  }

  #end() {
    this.rest();
    const isLast = sessions.at(-1) === this;
    action(() => sessions.remove(this))();
    const next = sessions.at(-1);
    if (isLast && next?.isWanted) next.join();
  }
}
