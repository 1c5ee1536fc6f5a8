import { makeAutoObservable, observable, observableRef, observableShallow, observableStruct, reaction, runInAction } from "mobx";
import type { Purview } from "../../../../wire/room";
import { Events } from "../../../base/events";
import { toInt, toList, toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { anySignal } from "../../../toolkit/signals";
import { RoomChat } from "../connection/RoomChat";
import { RoomSocket } from "../connection/RoomSocket";
import { RoomVoice } from "../connection/RoomVoice";
import { loadConfig, type UntrustedRoom } from "./configApi";
import { currentRoom } from "./currentRoom";
import type { RoomEvents } from "./events";
import { beginGame, type GameInstance } from "./games";
import { PasswordManager } from "./PasswordManager";
import { readState } from "./readState";
import {
  keepEqual,
  nameOfGame,
  type RoomConfig,
  type RoomCreator,
  type RoomPosition,
  readConfig,
  readRoomSeat,
  upsertRecord,
} from "./records";
import { reportUserState } from "./reportUserState";

/** What led the user into a room. */
export interface Entrance {
  /** His own tap; links, copied texts and pages that load anew lead to a room, too. */
  isChosen?: boolean | undefined;
  /** His visit goes on in the small window, after his page has loaded anew. */
  isBack?: boolean | undefined;
}

/**
 * The room that the user is in: at most one, from his tap until he left. All that it owns hangs on its `life`.
 * Its records stay the same objects while the service changes them.
 */
export class ChatRoomData {
  /** Undefined outside of rooms. */
  static get instance() {
    return currentRoom.get();
  }

  /** The room that the user has just opened for himself, or 0. Its page asks him once to invite friends. */
  static isFirstRid = 0;
  /** It is no old room that he made anew: the first seat of its game is his. */
  static isNew = false;

  /** Goes into a room, and out of any other one. The room that the user is in already just goes on. */
  static enter(rid: number, entrance: Entrance = {}): ChatRoomData {
    const old = currentRoom.get();
    if (old?.rid === rid) return old;
    old?.dispose();
    const room = new ChatRoomData(rid, entrance);
    runInAction(() => currentRoom.set(room));
    return room;
  }

  /** Until there is something to see. Voice comes later, behind it. */
  loading = true;
  /** Why the room does not open. */
  error: string | undefined;
  needPassword = false;

  config: RoomConfig | undefined;
  creator: RoomCreator | undefined;
  purview: Purview = "normal";
  readonly positions: RoomPosition[] = [];
  /** The managers. */
  admins: number[] = [];
  /** Who waits for a seat, and who for the boss's. */
  wait: number[] = [];
  waitForBoss: number[] = [];
  /** How popular the room looks. Nobles count for many. */
  online = 0;
  /** How many are there, where the service tells it. */
  people: number | undefined = undefined;
  /** All that the service sent beside the configuration and the seats, as they have a `data` of their own. */
  readonly data = observable.map<keyof UntrustedRoom, unknown>({}, { deep: false });
  /** The game that the configuration names, with its view. */
  played: GameInstance | undefined = undefined;
  /** How the voice engine encodes. */
  audioProfile = 5;
  audioScenario = 1;

  readonly events = new Events<RoomEvents>();
  readonly socket: RoomSocket;
  readonly voice: RoomVoice;
  readonly chat: RoomChat;
  /** A visit may last longer than the phone keeps it. */
  #password: string;
  readonly #end = new AbortController();
  #request = new AbortController();
  /** What becomes of the newest request. */
  #loaded: Promise<boolean> = Promise.resolve(false);
  /** What the room has told since the last question, and so knows better than its answer. */
  #news: Partial<UntrustedRoom> = {};

  private constructor(
    readonly rid: number,
    entrance: Entrance,
  ) {
    makeAutoObservable(
      this,
      {
        positions: observableShallow,
        config: observableRef,
        creator: observableStruct,
        admins: observableStruct,
        wait: observableStruct,
        waitForBoss: observableStruct,
        data: false,
        played: observableRef,
        events: false,
        socket: false,
        voice: false,
        chat: false,
        life: false,
      },
      { autoBind: true },
    );
    this.#password = PasswordManager.getValue(rid);
    this.socket = new RoomSocket(this);
    this.voice = new RoomVoice(this, entrance);
    this.chat = new RoomChat(this);
    const leave = () => this.dispose(); // somebody else is here now, or nobody
    reaction(() => Session.uid, leave, { signal: this.life });
    reportUserState(this);
    this.loadConfig();
  }

  /** Ends when the user leaves, for whatever reason. */
  get life(): AbortSignal {
    return this.#end.signal;
  }

  /** Also the way to try again: the newest request wins, and answers for those before it. True when the room let the user in. */
  loadConfig(options?: { optimize?: boolean }): SafePromise<boolean>;
  loadConfig({ optimize = false } = {}): Promise<boolean> {
    this.#loaded = this.#load(optimize);
    return this.#loaded;
  }

  async #load(optimize: boolean): Promise<boolean> {
    this.#request.abort();
    this.#request = new AbortController();
    const signal = anySignal(this.life, this.#request.signal);
    this.loading ||= !this.config || this.needPassword;
    const shown = this.error;
    this.error = undefined;
    const isFirst = !this.config;
    const news: Partial<UntrustedRoom> = {};
    this.#news = news;
    const question = { init: isFirst, password: this.#password, optimize, signal };
    const { password, ...answer } = await loadConfig(this.rid, question);
    if (signal.aborted) return !this.life.aborted && this.#loaded;
    if (password) this.#password = ""; // it was wrong, or is missing
    if (answer.data) this.socket.open(toText(answer.data.socket)); // before the room is drawn
    const isOutrun = toInt(toObject(answer.data?.config).version) <= toInt(toObject(news.config).version); // seats may change without a new one
    runInAction(() => {
      this.loading = false;
      this.needPassword = password ?? false;
      this.error = this.config && answer.isLost ? shown : answer.error; // the room's own line brings what was missed
      if (answer.data) this.apply({ ...answer.data, ...(isOutrun && news) });
      if (isFirst) this.voice.find();
    });
    if (!answer.data) return false;
    this.voice.follow();
    return true;
  }

  /** The phone keeps it for a day. */
  setPassword(password: string) {
    PasswordManager.setValue(this.rid, password);
    this.#password = password;
    return this.loadConfig();
  }

  /** A new state that the room tells by itself. */
  applyState(data: Partial<UntrustedRoom>) {
    Object.assign(this.#news, data);
    this.apply(data);
  }

  /** Brings the room up to date. What the service does not speak of stays as it was. */
  apply(data: Partial<UntrustedRoom>) {
    if ("config" in data) {
      const words: Record<string, unknown> = toObject(data.config);
      words.themeSwitchBackground ??= this.config?.data.get("themeSwitchBackground"); // only the first answer has to name them
      this.config = upsertRecord(this.config, readConfig, words);
      this.online ||= this.config.onlineNum;
    }
    if (Array.isArray(data.list)) {
      const seats = data.list.map((seat, index) => upsertRecord(this.positions[index], readRoomSeat, toObject(seat)));
      if (seats.length !== this.positions.length) this.positions.splice(0, Number.POSITIVE_INFINITY, ...seats);
    }
    const { config, list, ...others } = data;
    if (!toList(others.defends).length) delete others.defends; // not every refresh names the user's own levels
    keepEqual(this.data, others);
    Object.assign(this, readState(data));
    this.#play(nameOfGame(this.config));
  }

  /** Last, so that a game begins with the whole room before it. */
  #play(name: string) {
    if (name === (this.played?.name ?? "")) return;
    this.played?.end();
    this.played = beginGame(name, this);
  }

  /** Leaves at once and without a question. The text says why, when it was not the user's wish. */
  dispose(reason?: string) {
    if (this.life.aborted) return;
    if (currentRoom.get() === this) currentRoom.set(undefined);
    this.#end.abort();
    this.events.dispose();
    if (typeof reason === "string") Toast.show(reason);
  }

  /** The user's own seat. */
  get position(): RoomPosition | undefined {
    return Session.uid ? this.positions.find(({ uid }) => uid === Session.uid) : undefined;
  }
  get isMic() {
    return this.position !== undefined;
  }
  get isOwner() {
    return this.config !== undefined && this.config.uid === Session.uid;
  }
  get game() {
    return this.played?.model;
  }
  /** The host has a place of his own, apart from eight seats. */
  get isEightPosition() {
    return this.positions.length === 8 && !this.game;
  }
  isEightOwner(uid: number) {
    return this.isEightPosition && uid === this.config?.uid;
  }
  /** The user is that host: he takes and leaves the microphone by hand. */
  get hasOwnPlace() {
    return this.isOwner && this.isEightPosition && !this.config?.nine;
  }
  /** The boss's seat, or -1. */
  get bossPosition() {
    return this.config?.paier && this.config.types !== "radio-defend" ? this.positions.length - 1 : -1;
  }
}
