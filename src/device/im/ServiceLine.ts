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
import { manyEntries } from "./earlierTexts";

type Answer = Extract<ImServerMessage, { id: number }>;

/** 6: the account went to another device. */
type Refusal = 6 | typeof imErrorCodes.unknownToken;

const aMinute = 60_000;
const isOffline = () => globalThis.navigator?.onLine === false;

interface Ears {
  /** Where the service is now. */
  address(): string;
  /** The last entry of the account's log that the device has. */
  since(): number;
  /** The oldest one, as long as the service has older ones for it; else 0. */
  past(): number;
  log(page: LogPage): void;
  /** Set by the responses that carry the service's time. */
  readonly clock: Clock;
  /** The service knows who is here: from now on it takes messages. */
  opened(): void;
  changed(status: "connected" | "disconnected" | Refusal): void;
}

/** Holds a device's line to the messaging service: it comes back by itself until it is closed or refused. */
export class ServiceLine {
  /** The account's id, once the device is up to date for the first time; empty when it was closed before. */
  readonly first: Promise<string>;
  #socket: WebSocket | undefined;
  #isOpen = false;
  #upToDate = false;
  #wasOpen = false;
  #closed = false;
  /** It speaks though the phone has no network: the service runs on the same machine. */
  #isNear = false;
  #count = 0;
  #asked = new Map<number, (answer: Answer) => void>();
  /** Has come, and is not stored yet. */
  #news: LogEntry[] = [];
  #again = () => {};
  /** Leaves the connection. A dead one would take a minute to say that it is closed. */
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
      wait = Math.min(wait * 2, 5000); // a message gives up after ten seconds, also one that is written when the line is back
    }
    done("");
  }

  /** One connection, from its start to its end. Gives the reason when it must not come back. */
  async #live(upToDate: (uid: string) => void): Promise<Refusal | undefined> {
    const socket = new WebSocket(`${this.ears.address().replace(/^http/, "ws")}im`);
    const patience = setTimeout(() => socket.close(), 10_000);
    this.#socket = socket;
    const refusal = await new Promise<Refusal | undefined>((end) => {
      this.#leave = end;
      socket.onclose = ({ code }) => {
        const refusal = code === usedElsewhereCloseCode ? 6 : undefined;
        if (refusal && this.#closed) this.ears.changed(refusal); // a request was told first that the login is over, and not why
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
        void this.#watch(socket); // a ping would wait behind a page
      };
    });
    socket.close();
    if (this.#upToDate && !refusal && !this.#closed) this.ears.changed("disconnected");
    this.#isOpen = false;
    this.#upToDate = false;
    this.#news = []; // the next line brings it again
    for (const [id, answer] of this.#asked) answer({ id, code: imErrorCodes.noLine });
    this.#asked.clear();
    return refusal;
  }

  /** Each page is stored before the next one is asked for, so a line that breaks costs one. */
  async #catchUp() {
    let code: number | undefined;
    do ({ code } = await this.#ask("sync", { since: this.ears.since() }, aMinute));
    while (code === imErrorCodes.more);
    return !code;
  }

  /** What was there before this device. */
  async #readBack() {
    for (let before = this.ears.past(); before; before = this.ears.past())
      if ((await this.#ask("past", { before }, aMinute)).code) return;
  }

  /** Finds out when the line has died without a word. */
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
    this.#takeNews(); // an answer counts on what came before it
    if ("log" in told) return this.ears.log(told);
    this.#asked.get(told.id)?.(told);
    this.#asked.delete(told.id);
  }

  /**
   * To store one message costs hardly less than many at once: behind strangers who write without pause a friend's would wait
   * for each of theirs. Never so many that the app does not hear of each.
   */
  #takeNews() {
    while (this.#news.length) this.ears.log({ log: this.#news.splice(0, manyEntries - 1) });
  }

  /** Never rejects: where no answer comes, one with a code stands in. */
  ask<Op extends keyof ImRequestFields>(op: Op, question: ImRequestFields[Op]): Promise<Answer> {
    const isReady = op === "recall" ? this.#upToDate : this.#isOpen; // the notice comes with the log
    const isCut = op === "send" && isOffline() && !this.#isNear; // the socket would keep it, and send what was deleted meanwhile
    if (isReady && isCut) void this.#ask("ping", {});
    return isReady && !isCut ? this.#ask(op, question) : Promise.resolve({ id: 0, code: imErrorCodes.noLine });
  }

  /** One question that stays without an answer ends the connection. */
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

  /** Leaves this connection for a new one. */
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
