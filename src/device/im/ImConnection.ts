import {
  type ImRequestFields,
  type ImServerMessage,
  imErrorCodes,
  type LogEntry,
  type LogPage,
  usedElsewhereCloseCode,
} from "../../../wire/im";
import type { Clock } from "../Clock";
import { PlatformException } from "../channel";
import { bulkLogSize } from "./textsWithoutEvents";

type Answer = Extract<ImServerMessage, { id: number }>;

/** Why the service refuses the connection. 6: the account has logged in on another device. */
type Refusal = 6 | typeof imErrorCodes.unknownToken;

const aMinute = 60_000;
const isOffline = () => globalThis.navigator?.onLine === false;

interface Ears {
  /** The service's current address. */
  address(): string;
  /** The number of the last entry of the account's log on this device. */
  since(): number;
  /** The number of the oldest entry here, as long as older ones are still to be fetched; else 0. */
  past(): number;
  log(page: LogPage): void;
  /** Set by the responses that carry the service's time. */
  readonly clock: Clock;
  /** The service has accepted the login, and takes messages from now on. */
  opened(): void;
  changed(status: "connected" | "disconnected" | Refusal): void;
}

/** Keeps a device connected to the messaging service. Reconnects by itself until it is closed or refused. */
export class ImConnection {
  /** Resolves with the account's id once the device is up to date, or with "" if it was closed before. */
  readonly first: Promise<string>;
  #socket: WebSocket | undefined;
  #isOpen = false;
  #upToDate = false;
  #wasOpen = false;
  #closed = false;
  /** Whether messages arrive although the phone is offline, because the service runs on the same machine. */
  #isNear = false;
  #count = 0;
  #asked = new Map<number, (answer: Answer) => void>();
  /** Entries that have arrived, and are not stored yet. */
  #news: LogEntry[] = [];
  #again = () => {};
  /** Ends the current connection at once. A dead socket would take a minute to report that it is closed. */
  #leave = (_refusal?: Refusal) => {};

  constructor(
    readonly token: string,
    readonly uid: number,
    readonly ears: Ears,
  ) {
    this.first = new Promise((done, fail) => void this.#keep(done, fail));
    globalThis.ononline = () => this.#again();
  }

  async #keep(done: (uid: string) => void, fail: (error: unknown) => void) {
    let wait = 500;
    while (!this.#closed) {
      const refusal = await this.#live((uid) => {
        wait = 500;
        done(uid);
      });
      if (refusal && !this.#closed) {
        this.#closed = true;
        fail(new PlatformException(`${refusal}`, "The messaging service refuses this device"));
        if (this.#wasOpen) this.ears.changed(refusal);
      }
      if (this.#closed) break;
      await new Promise<void>((again) => {
        this.#again = again;
        setTimeout(again, wait);
      });
      wait = Math.min(wait * 2, 5000); // a message fails after ten seconds, so reconnecting must not take longer
    }
    done("");
  }

  /** Runs one connection from start to end. Returns a reason if it must not reconnect. */
  async #live(upToDate: (uid: string) => void): Promise<Refusal | undefined> {
    const socket = new WebSocket(`${this.ears.address().replace(/^http/, "ws")}im`);
    const patience = setTimeout(() => socket.close(), 10_000);
    this.#socket = socket;
    const refusal = await new Promise<Refusal | undefined>((end) => {
      this.#leave = end;
      socket.onclose = ({ code }) => {
        const refusal = code === usedElsewhereCloseCode ? 6 : undefined;
        // an HTTP response has already ended the login, but only this close code tells why
        if (refusal && this.#closed) this.ears.changed(refusal);
        end(refusal);
      };
      socket.onmessage = ({ data }) => {
        this.#isNear = isOffline();
        this.#handleMessage(JSON.parse(data));
      };
      socket.onopen = async () => {
        clearTimeout(patience);
        const { uid, code } = await this.#ask("login", { token: this.token });
        if (code === imErrorCodes.usedElsewhere) return end(6);
        if (code === imErrorCodes.unknownToken || (uid && uid !== this.uid)) return end(imErrorCodes.unknownToken);
        if (!uid) return socket.close();
        this.#isOpen = true;
        this.ears.opened();
        if (!(await this.#catchUp())) return socket.close();
        this.#upToDate = true;
        this.#wasOpen = true;
        this.ears.changed("connected");
        upToDate(`${uid}`);
        await this.#readBack();
        void this.#watch(socket); // pings start only now: earlier ones would time out behind a page of old messages
      };
    });
    socket.close();
    if (this.#upToDate && !refusal && !this.#closed) this.ears.changed("disconnected");
    this.#isOpen = false;
    this.#upToDate = false;
    this.#news = []; // the next connection delivers these entries again
    for (const [id, answer] of this.#asked) answer({ id, code: imErrorCodes.noLine });
    this.#asked.clear();
    return refusal;
  }

  /** Fetches new entries. Each page is stored before the next request, so a lost connection costs only one. */
  async #catchUp() {
    let code: number | undefined;
    do ({ code } = await this.#ask("sync", { since: this.ears.since() }, aMinute));
    while (code === imErrorCodes.more);
    return !code;
  }

  /** Fetches messages from before this device's first login. */
  async #readBack() {
    for (let before = this.ears.past(); before; before = this.ears.past())
      if ((await this.#ask("past", { before }, aMinute)).code) return;
  }

  /** Sends pings, to notice a connection that died silently. */
  async #watch(socket: WebSocket) {
    while (socket.readyState === WebSocket.OPEN) {
      await new Promise((next) => setTimeout(next, 20_000));
      await this.#ask("ping", {});
    }
  }

  #handleMessage(told: ImServerMessage) {
    if (this.#closed) return;
    if ("log" in told && told.upTo === undefined) {
      if (!this.#news.length) setTimeout(() => this.#takeNews());
      this.#news.push(...told.log);
      return;
    }
    this.#takeNews(); // a response may rely on entries that came before it
    if ("log" in told) return this.ears.log(told);
    this.#asked.get(told.id)?.(told);
    this.#asked.delete(told.id);
  }

  /**
   * Stores waiting entries together, or else a friend's message would wait behind a flood from strangers. Takes fewer than
   * `bulkLogSize`, so that the app gets an event for each.
   */
  #takeNews() {
    while (this.#news.length) this.ears.log({ log: this.#news.splice(0, bulkLogSize - 1) });
  }

  /** Sends a request. Never rejects: without a response it resolves with an error code. */
  ask<Op extends keyof ImRequestFields>(op: Op, question: ImRequestFields[Op]): Promise<Answer> {
    const isReady = op === "recall" ? this.#upToDate : this.#isOpen; // a recall needs the log, which delivers its notice
    const isCut = op === "send" && isOffline() && !this.#isNear; // offline, the socket would send it later, even if deleted
    if (isReady && isCut) void this.#ask("ping", {});
    return isReady && !isCut ? this.#ask(op, question) : Promise.resolve({ id: 0, code: imErrorCodes.noLine });
  }

  /** Sends a request. One without a response ends the connection. */
  #ask<Op extends keyof ImRequestFields>(op: Op, question: ImRequestFields[Op], patience = 10_000): Promise<Answer> {
    const id = ++this.#count;
    if (this.#socket?.readyState !== WebSocket.OPEN) return Promise.resolve({ id, code: imErrorCodes.noLine });
    this.#socket.send(JSON.stringify({ id, op, ...question }));
    const asked = this.ears.clock.start();
    return new Promise((answer) => {
      const timer = setTimeout(() => {
        this.#handleMessage({ id, code: imErrorCodes.noAnswer });
        this.#leave();
      }, patience);
      this.#asked.set(id, (told) => {
        clearTimeout(timer);
        if (told.now) this.ears.clock.tell(told.now, 1, asked);
        answer(told);
      });
    });
  }

  /** Replaces this connection by a new one. */
  renew() {
    this.#leave();
    this.#again();
  }

  get closed() {
    return this.#closed;
  }

  close() {
    this.#closed = true;
    this.renew();
  }
}
