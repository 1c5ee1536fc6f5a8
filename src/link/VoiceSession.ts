import { Agora } from "./Agora";

/** In the order in which they came. */
const sessions: VoiceSession[] = [];

/**
 * The phone has one voice engine. A room, a call or a game holds a session for as long as it wants to talk: the newest
 * one has the engine, and when it ends, the one before gets it back.
 */
export class VoiceSession {
  readonly #begin: (turn: AbortSignal) => unknown;
  #turn = new AbortController();

  /** `begin` sets the engine up and joins, each time that it is ours. Its signal ends when another session has it. */
  constructor(begin: (turn: AbortSignal) => unknown, life: AbortSignal) {
    this.#begin = begin;
    if (life.aborted) return;
    sessions.at(-1)?.rest();
    sessions.push(this);
    this.renew();
    life.addEventListener("abort", () => this.#end(), { once: true });
  }

  /** Joins anew: the old way in is shut. While another session has the engine, that comes with the next turn. */
  renew() {
    if (sessions.at(-1) !== this) return;
    this.#turn.abort();
    this.#turn = new AbortController();
    this.#begin(this.#turn.signal);
  }

  /** Calls to the engine run in their order, so the next one's join comes after this. */
  private rest() {
    this.#turn.abort();
    Agora.leaveChannel().catch(() => {});
    Agora.destroy().catch(() => {});
  }

  #end() {
    const isOurs = sessions.at(-1) === this;
    sessions.splice(sessions.indexOf(this), 1);
    if (!isOurs) return;
    this.rest();
    sessions.at(-1)?.renew();
  }
}
