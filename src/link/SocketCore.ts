import { clock } from "../base/clock";
import { toObject } from "../base/read";
import { XhrError } from "../base/requests/XhrError";
import { runAfter, runEvery } from "../toolkit/timers";
import { lenient, unpack } from "./unpack";

/** No answer comes any more: the request could not be sent, or its connection ended. */
export class SocketClosed extends Error {
  constructor() {
    super(new XhrError("Unknown").message);
  }
}

/** An open connection that fails is "Closeing"; whatever else ends is "Closed". */
export type WebSocketConnectStatus = "Connecting" | "Open" | "Closeing" | "Closed";

interface Waiter {
  resolve(answer: unknown): void;
  reject(error: Error): void;
}

interface SocketOwner {
  /** Asked at each attempt. Without an address the socket rests until the next `open`. */
  address(): string | undefined;
  /** Milliseconds from an end or a failed attempt to the next one; nothing gives up. */
  retryAfter(): number | undefined;
  /** Gets every frame but the service's clock. An answer's waiter is found with `take`. */
  handleFrame(frame: Record<string, unknown>): void;
  changed?(state: WebSocketConnectStatus): void;
  /** The service has told the time. */
  timed?(): void;
  /** How many milliseconds of unanswered pings prove a dead line, where the service answers them at all: browsers do not tell. */
  patience?: number;
  /** Asked before the line speaks or listens: it may outlive a phone's sleep, but not what it was for. Then its life has ended. */
  isOver?(): boolean;
}

/** Each is answered at once. */
export const pingEvery = 5000;

/**
 * A websocket that lasts: numbered requests out as JSON, MessagePack in, and the service's clock.
 * There is one connection at a time, and it ends with `life`.
 */
export class SocketCore {
  readonly #owner: SocketOwner;
  readonly #life: AbortSignal;
  #socket: WebSocket | undefined;
  /** Ends with the current connection, or with the wait for the next one. */
  #turn = new AbortController();
  #index = 0;
  #waiters = new Map<number, Waiter>();
  /** Since the last frame. One that is read first after a sleep may have been sent before it. */
  heard = clock.start();
  /** Since the oldest ping without a response left, or else the last one. */
  #asked = clock.start();
  #isAsked = false;
  /** Since then. A page that slept, or is seldom woken, has sent few: its line may well be alive. */
  #pings = 0;
  #answersPings = false;

  constructor(owner: SocketOwner, life: AbortSignal) {
    this.#owner = owner;
    this.#life = life;
    life.addEventListener("abort", () => this.close(), { once: true });
    addEventListener("online", () => this.isOpen || this.open(), { signal: life });
  }

  get isOpen() {
    return this.#socket?.readyState === WebSocket.OPEN;
  }

  /** Connects anew, whatever was before. */
  open() {
    this.close();
    const address = this.#life.aborted ? undefined : this.#owner.address();
    if (address === undefined) return;
    const socket = new WebSocket(address);
    socket.binaryType = "arraybuffer";
    this.#socket = socket;
    this.#turn = new AbortController();
    this.#pings = 0;
    this.#isAsked = false;
    const { signal } = this.#turn;
    // an older connection may still speak: nobody listens to it
    const whileCurrent =
      <Event>(act: (event: Event) => void) =>
      (event: Event) =>
        signal.aborted || act(event);
    let wasOpen = false;
    socket.onopen = whileCurrent(() => {
      wasOpen = true;
      this.#askTime(); // a phone's clock may be wrong by minutes: first of all it is set right
      this.#owner.changed?.("Open");
    });
    socket.onmessage = whileCurrent(({ data }: MessageEvent) => this.#handleMessage(data));
    socket.onerror = whileCurrent(() => wasOpen && this.#lose("Closeing"));
    socket.onclose = whileCurrent(() => this.#lose());
    runEvery(pingEvery, signal, () => this.#ping());
    this.#owner.changed?.("Connecting");
  }

  /** Rests until the next `open`. Whoever waits for an answer learns that none comes. */
  close(status: WebSocketConnectStatus = "Closed") {
    this.#turn.abort();
    const socket = this.#socket;
    this.#socket = undefined;
    socket?.close();
    const waiters = [...this.#waiters.values()];
    this.#waiters.clear();
    for (const { reject } of waiters) reject(new SocketClosed());
    if (socket) this.#owner.changed?.(status);
  }

  /** Completes with what the service answers. Nobody has to wait for it. */
  send(op: string, data: object = {}): Promise<unknown> {
    const answer = new Promise<unknown>((resolve, reject) => {
      if (this.#write(op, data)) this.#waiters.set(this.#index, { resolve, reject });
      else reject(new SocketClosed());
    });
    answer.catch(() => {});
    return answer;
  }

  /** Whoever waits for the answer to this request: it is theirs once. */
  take(index: number) {
    const waiter = this.#waiters.get(index);
    this.#waiters.delete(index);
    return waiter;
  }

  #write(op: string, data: object) {
    const frame = JSON.stringify({ op, data, index: ++this.#index });
    if (!this.isOpen) return false;
    this.#socket?.send(frame);
    return true;
  }

  #ping() {
    if (this.#owner.isOver?.()) return;
    const patience = (this.#answersPings && this.#owner.patience) || Number.POSITIVE_INFINITY;
    if (++this.#pings * pingEvery > patience) this.#lose();
    else this.#askTime();
  }

  /** Sends a ping. The response is the service's time, without a number. */
  #askTime() {
    if (!this.#write("ping", {}) || this.#isAsked) return;
    this.#isAsked = true;
    this.#asked = clock.start();
  }

  #handleMessage(data: unknown) {
    if (this.#owner.isOver?.()) return;
    const isAnswer = this.#pings === 1; // it may also tell the time unasked
    this.heard = clock.start({ mayBeOld: true });
    this.#pings = 0;
    try {
      if (!(data instanceof ArrayBuffer)) return;
      const value = unpack(new Uint8Array(data), lenient); // one odd text costs no more than itself
      if (typeof value !== "number") return this.#owner.handleFrame(toObject(value));
      this.#isAsked = false;
      clock.tell(value * 1000, 1000, this.#asked);
      if (this.#owner.isOver?.()) return; // only now a phone that slept knows for how long
      this.heard = clock.start({ mayBeOld: true });
      this.#owner.timed?.();
      this.#answersPings ||= isAnswer;
    } catch (error) {
      console.warn("A frame that cannot be read", error);
    }
  }

  #lose(status?: WebSocketConnectStatus) {
    this.close(status);
    const wait = this.#owner.retryAfter();
    if (wait === undefined) return;
    this.#turn = new AbortController();
    runAfter(wait, this.#turn.signal, () => this.open());
  }
}
