import { computed, createAtom, observable, runInAction, when } from "mobx";
import { reconnectGraceMs } from "../../../../wire/room";
import { clock } from "../../../base/clock";
import { System } from "../../../base/phone/System";
import { Util } from "../../../base/phone/Util";
import { fromJson, toInt, toObject, toText } from "../../../base/read";
import { XhrError } from "../../../base/requests/XhrError";
import { Session } from "../../../base/session/Session";
import type { Stopwatch } from "../../../device/Clock";
import { Toast } from "../../../kit/dialogs/Toast";
import { paymentAppVisit } from "../../../link/paymentAppVisit";
import { pingInterval, SocketClosed, SocketCore } from "../../../link/SocketCore";
import { anySignal } from "../../../toolkit/anySignal";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { runAfter, runEvery } from "../../../toolkit/timers";
import { R } from "../R";
import type { ChatRoomData } from "../session/ChatRoomData";
import { handleRoomEvent } from "./handleRoomEvent";

/** The visitor's connection to the room. Reconnects until his seat is lost, then the visit ends. */
export class RoomSocket {
  readonly #isIn = observable.box(false);
  readonly #room: ChatRoomData;
  readonly #core: SocketCore;
  #address = System.webSocketDomain;
  /** Measures the time since the service admitted the visitor. */
  #welcome: Stopwatch | undefined;
  #isUnderWay = false;
  /** Measures the time since the connection was lost; undefined while connected. */
  #lost: Stopwatch | undefined;
  /** The visitor's seat when the connection was lost, and the time since its last frame. */
  #last: { seat: number; heard?: Stopwatch } = { seat: -1 };
  /** Whether the phone may have slept past the end of the visit, which only the service's clock can tell. */
  #mayHaveSlept = false;
  #looked: Stopwatch | undefined;
  #told: Stopwatch | undefined;
  #ticking = new AbortController();
  /** Runs only while a time is shown, so that the phone can sleep in a quiet room. */
  readonly #ticks = createAtom(
    "ticks",
    () => runEvery(500, anySignal(this.#room.life, this.#ticking.signal), () => this.#ticks.reportChanged()),
    () => {
      this.#ticking.abort();
      this.#ticking = new AbortController();
    },
  );
  readonly #clock = computed(() => {
    this.#ticks.reportObserved();
    return Math.floor(clock.nowAtLeast / 1000);
  });
  #refusals = 0;
  #wasIn = false;
  /** Whether the room has pushed its state, as some services do when a visitor comes in. */
  #hasTold = false;

  constructor(room: ChatRoomData) {
    this.#room = room;
    this.#core = new SocketCore(
      {
        address: () => this.#address,
        retryAfter: () => this.#retryAfter(),
        handleFrame: (value) => this.#handleFrame(toObject(value)),
        timed: () => {
          this.#ticks.reportChanged(); // redraws the times that were shown by a wrong clock
          if (this.#mayHaveSlept) this.#join();
        },
        changed: (state) => {
          if (this.isIn) {
            this.#lost = clock.start();
            room.events.emit("room.lost");
            this.#last = { seat: room.position?.position ?? -1, heard: this.#core.heard };
          }
          runInAction(() => this.#isIn.set(false));
          this.#isUnderWay = state === "Connecting" || state === "Open";
          this.#mayHaveSlept = state === "Open" && this.#silence("atMost") >= reconnectGraceMs;
          if (state === "Open" && this.#welcome && !this.#mayHaveSlept && !this.#isOver()) this.#join();
        },
        isOver: () => this.#isOver(),
        patience: 10_000, // ms without responses before a reconnect, soon enough to save the visitor's seat
      },
      room.life,
    );
    runEvery(2000, room.life, () => this.#tellSilence());
    this.#core.open(); // connects while the service still decides whether to admit the visitor
  }

  /** Called with each state of the room. A working connection stays, the next one uses `address`. */
  open(address: string) {
    const last = this.#address;
    this.#address = address.replace("https://", "wss://") || System.webSocketDomain;
    const hasMoved = this.#address !== last;
    if (this.#welcome) return void (hasMoved && !this.isIn && this.#core.open());
    this.#welcome = clock.start();
    if (hasMoved || !this.#isUnderWay) this.#core.open();
    else if (this.#core.isOpen) this.#join();
  }

  /** Whether the room has accepted the user on this connection. Until then its state may show him as gone. */
  get isIn() {
    return this.#isIn.get();
  }

  /** Waits until the room has accepted the user, because the page takes taps before that. */
  entered(): SafePromise;
  async entered() {
    await when(() => this.isIn, { signal: this.#room.life, timeout: 5000 }).catch(() => {});
  }

  /** Seconds by the service's clock. Observable, and corrected with each response. */
  get timestamp() {
    return this.#clock.get();
  }

  /** Seconds left until `end`, for countdowns. Observers redraw each second, and no more after the end. */
  secondsUntil(end: number) {
    const isOver = () => clock.isOver(end * 1000);
    return isOver() ? 0 : (computed(() => (isOver() ? undefined : Math.max(0, end - this.timestamp))).get() ?? 0);
  }

  async send(op: string, data: object): Promise<unknown> {
    try {
      return await this.#core.send(op, data);
    } catch (error) {
      throw error instanceof SocketClosed ? new Error(R.string("room_chat_con_failed_retry")) : error;
    }
  }

  #join(): SafePromise;
  async #join() {
    this.#mayHaveSlept = false;
    const { rid, voice, events } = this.#room;
    try {
      const voiceToken = toText(await this.#core.send("joinChannel", { rid, token: Session.token }));
      this.#refusals = 0;
      events.emit("room.line");
      if (this.#wasIn || !this.#hasTold) this.#catchUp();
      this.#wasIn = true;
      voice.join(voiceToken);
      this.#lost = undefined;
      runInAction(() => this.#isIn.set(this.#core.isOpen));
      voice.follow();
    } catch (error) {
      if (error instanceof SocketClosed) return; // the socket reconnects by itself
      this.#core.close();
      if (++this.#refusals > 3) return this.#room.dispose((error as Error).message);
      runAfter(500, this.#room.life, () => this.#askWay().then(() => this.#welcome && this.#core.open()));
    }
  }

  /** Loads the room again, as its address may have changed. If it is locked now, the user needs the password first. */
  #askWay(): SafePromise;
  async #askWay() {
    await this.#room.loadConfig();
    if (this.#room.needPassword) this.#welcome = undefined;
  }

  /** Reloads the room's state after a reconnect. Tells a speaker if he has lost his seat or was silenced. */
  #catchUp(): SafePromise;
  async #catchUp() {
    const room = this.#room;
    const spoke = room.voice.clientRole === 1 && !room.hasOwnPlace;
    const wasOpen = !room.voice.muted;
    const { seat, heard } = this.#last;
    // after the usual grace period, only a user who was away to pay can still reconnect
    const hasPaid = seat >= 0 && !!heard && heard.atLeast() > reconnectGraceMs;
    const isKnown = await room.loadConfig();
    if (isKnown && hasPaid && (await room.voice.sitAgain(seat))) return;
    if (!isKnown || !spoke || room.life.aborted) return;
    if (!room.isMic) Toast.show(R.string("room_u_was_leaved_mic"));
    else if (room.position?.forbidden && wasOpen) Toast.show(R.string("room_u_was_closed_mic"));
  }

  #retryAfter(): number | undefined {
    if (!this.#welcome || this.#isOver()) return undefined;
    return navigator.onLine ? 500 : 3000;
  }

  /** Warns repeatedly while nothing arrives from the room, because players would otherwise trust their countdowns. */
  #tellSilence() {
    if (!Util.isAppActive || this.#refusals) return;
    const hasSlept = !this.#looked || this.#looked.atLeast() > 4000; // after sleep the connection has to be checked first
    this.#looked = clock.start();
    const silence = this.#lost ? this.#lost.atLeast() : this.#silence("atLeast") - pingInterval;
    const isTold = !!this.#told && this.#told.atLeast() < 5000;
    if (hasSlept || !this.#welcome || silence < 2000 || isTold || this.#isOver()) return;
    this.#told = clock.start();
    Toast.show(R.string("room_voice_lost"));
    this.#askWay(); // the room may have another address now
  }

  #silence = (how: keyof Stopwatch) => (this.#welcome ? Math.min(this.#welcome[how](), this.#core.heard[how]()) : 0);

  /** Ends the visit after too long without a connection. After a return from a payment, the user gets the full time again. */
  #isOver(): boolean {
    if (this.#silence("atLeast") < reconnectGraceMs || paymentAppVisit.isBackFor(reconnectGraceMs)) return false;
    this.#room.dispose(R.string("room_leave_long_time_was_droped"));
    return true;
  }

  #handleFrame({ i, s, data, msg, content }: Record<string, unknown>) {
    if (i !== undefined) {
      const waiter = this.#core.take(toInt(i));
      if (s === true) waiter?.resolve(data);
      else waiter?.reject(new XhrError("Api", toText(msg)));
      return;
    }
    const message = toObject(content);
    if (!("name" in message && "data" in message)) return this.#room.chat.handleFrame(message);
    const event = typeof message.data === "string" ? fromJson(message.data) : message.data;
    if (typeof event !== "object" || !event) return;
    this.#hasTold ||= message.name === "room.refersh";
    handleRoomEvent(this.#room, toText(message.name), toObject(event));
  }
}
