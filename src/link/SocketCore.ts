import { clock } from "../base/clock";
import { toObject } from "../base/read";
import { XhrError } from "../base/requests/XhrError";
import { runAfter, runEvery } from "../toolkit/timers";
import { lenientDecoder, unpack } from "./unpack";

/** The request could not be sent, or its connection ended, so no response will come. */
export class SocketClosed extends Error {
  constructor() {
    super(new XhrError("Unknown").message);
  }
}

/** "Closeing": an open connection has failed. "Closed": any other end. */
export type WebSocketConnectStatus = "Connecting" | "Open" | "Closeing" | "Closed";

interface Waiter {
  resolve(answer: unknown): void;
  reject(error: Error): void;
}

interface SocketOwner {
  /** The URL for the next attempt. Undefined: the socket stays closed until the next `open`. */
  address(): string | undefined;
  /** Milliseconds until the next attempt after a connection ended or failed; undefined: gives up. */
  retryAfter(): number | undefined;
  /** Gets every frame but the service's time. `take` finds the caller that waits for a response. */
  handleFrame(frame: Record<string, unknown>): void;
  changed?(state: WebSocketConnectStatus): void;
  /** Called when the service has sent its time. */
  timed?(): void;
  /** Milliseconds without responses to pings after which the connection counts as dead, as browsers do not report it. */
  patience?: number;
  /** Whether the connection's purpose has ended, perhaps during a phone's sleep. Checked before each message. */
  isOver?(): boolean;
}

/** Time between two pings, in milliseconds. The service responds to each ping at once. */
export const pingInterval = 5000;

/**
 * A websocket that reconnects until `life` ends. Sends numbered requests as JSON, receives MessagePack, and sets the app's
 * clock by the service's.
 */
export class SocketCore {
  readonly #owner: SocketOwner;
  readonly #life: AbortSignal;
  #socket: WebSocket | undefined;
  /** Aborted when the current connection ends, or the pause before the next one. */
  #turn = new AbortController();
  #index = 0;
  #waiters = new Map<number, Waiter>();
  /** A stopwatch, started at the last frame. After the phone has slept, the first frame may be from before the sleep. */
  heard = clock.start();
  /** A stopwatch, started when the oldest ping without a response was sent, or else at the last ping. */
  #asked = clock.start();
  #isAsked = false;
  /** Pings since the last frame. Counted instead of time, as a page that slept may still have a working connection. */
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

  /** Connects again, in place of any earlier connection. */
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
    // ignores events of an older connection
    const whileCurrent =
      <Event>(act: (event: Event) => void) =>
      (event: Event) =>
        signal.aborted || act(event);
    let wasOpen = false;
    socket.onopen = whileCurrent(() => {
      wasOpen = true;
      this.#askTime(); // sets the clock first, as the phone's may be wrong by minutes
      this.#owner.changed?.("Open");
    });
    socket.onmessage = whileCurrent(({ data }: MessageEvent) => this.#handleMessage(data));
    socket.onerror = whileCurrent(() => wasOpen && this.#lose("Closeing"));
    socket.onclose = whileCurrent(() => this.#lose());
    runEvery(pingInterval, signal, () => this.#ping());
    this.#owner.changed?.("Connecting");
  }

  /** Closes the connection until the next `open`. Requests that wait for a response are rejected. */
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

  /** Sends a request and resolves with its response. A failure that nobody awaits is not reported. */
  send(op: string, data: object = {}): Promise<unknown> {
    const answer = new Promise<unknown>((resolve, reject) => {
      if (this.#write(op, data)) this.#waiters.set(this.#index, { resolve, reject });
      else reject(new SocketClosed());
    });
    answer.catch(() => {});
    return answer;
  }

  /** Finds the caller that waits for this response, and removes it. */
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
    if (++this.#pings * pingInterval > patience) this.#lose();
    else this.#askTime();
  }

  /** Sends a ping. The response is the service's time, without the request's number. */
  #askTime() {
    if (!this.#write("ping", {}) || this.#isAsked) return;
    this.#isAsked = true;
    this.#asked = clock.start();
  }

  #handleMessage(data: unknown) {
    if (this.#owner.isOver?.()) return;
    // after no ping or several, this may be the time that the service sends by itself, not a response
    const isAnswer = this.#pings === 1;
    this.heard = clock.start({ mayBeOld: true });
    this.#pings = 0;
    try {
      if (!(data instanceof ArrayBuffer)) return;
      const value = unpack(new Uint8Array(data), lenientDecoder); // one invalid text does not spoil the whole frame
      if (typeof value !== "number") return this.#owner.handleFrame(toObject(value));
      this.#isAsked = false;
      clock.tell(value * 1000, 1000, this.#asked);
      if (this.#owner.isOver?.()) return; // checked again, as only the service's time shows how long the phone has slept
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
