import { makeAutoObservable, observable, observableRef, observableShallow, observableStruct, reaction, runInAction } from "mobx";
import type { Purview } from "../../../../wire/room";
import { Events } from "../../../base/events";
import { toInt, toList, toObject, toText } from "../../../base/read";
import { Session } from "../../../base/session/Session";
import { Toast } from "../../../kit/dialogs/Toast";
import { anySignal } from "../../../toolkit/anySignal";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { RoomChat } from "../connection/RoomChat";
import { RoomSocket } from "../connection/RoomSocket";
import { RoomVoice } from "../connection/RoomVoice";
import { loadConfig, type UntrustedRoom } from "./configApi";
import { currentRoomBox } from "./currentRoomBox";
import type { RoomEvents } from "./events";
import { createGameInstance, type GameInstance } from "./games";
import { PasswordManager } from "./PasswordManager";
import { readState } from "./readState";
import {
  nameOfGame,
  type RoomConfig,
  type RoomCreator,
  type RoomPosition,
  readRoomConfig,
  readRoomSeat,
  setChangedValues,
  upsertRecord,
} from "./records";
import { reportUserState } from "./reportUserState";

/** How the user came into a room. */
export interface Entrance {
  /** Whether the user has tapped the room himself, and did not come by a link, a copied text or a reload. */
  isChosen?: boolean | undefined;
  /** Whether the visit goes on in the small window after a reload of the page. */
  isBack?: boolean | undefined;
}

/**
 * The room that the user is in, from his tap until he leaves. All that it owns ends with its `life`. Its records stay the same
 * objects while the service changes them.
 */
export class ChatRoomData {
  /** The user's current room. Undefined outside of rooms. */
  static get instance() {
    return currentRoomBox.get();
  }

  /** The room that the user has just opened, or 0. Its page asks him once to invite friends. */
  static isFirstRid = 0;
  /**
   * Whether the room `isFirstRid` is new, not an old one opened again. In a new room the user gets the first seat of its game.
   */
  static isNew = false;

  /** Enters a room, and leaves any other one. If the user is in this room already, his visit goes on. */
  static enter(rid: number, entrance: Entrance = {}): ChatRoomData {
    const old = currentRoomBox.get();
    if (old?.rid === rid) return old;
    old?.dispose();
    const room = new ChatRoomData(rid, entrance);
    runInAction(() => currentRoomBox.set(room));
    return room;
  }

  /** True until the room's state has loaded or failed to load. The voice connects later. */
  loading = true;
  /** Why the room does not open. Kept until the next response, or else the page would flicker. */
  error: string | undefined;
  needPassword = false;

  config: RoomConfig | undefined;
  creator: RoomCreator | undefined;
  purview: Purview = "normal";
  readonly positions: RoomPosition[] = [];
  /** The managers. */
  admins: number[] = [];
  /** The users who wait for a seat, and those who wait for the boss's. */
  wait: number[] = [];
  waitForBoss: number[] = [];
  /** How popular the room looks. Nobles count for many. */
  online = 0;
  /** How many people are in the room, if the service sends it. */
  people: number | undefined = undefined;
  /** The fields of the room's state beside the configuration and the seats, which have a `data` of their own. */
  readonly data = observable.map<keyof UntrustedRoom, unknown>({}, { deep: false });
  /** The game that the configuration names, with its view. */
  played: GameInstance | undefined = undefined;
  /** The encoding settings of the voice engine. */
  audioProfile = 5;
  audioScenario = 1;

  readonly events = new Events<RoomEvents>();
  readonly socket: RoomSocket;
  readonly voice: RoomVoice;
  readonly chat: RoomChat;
  /** The room's password. Kept for the whole visit, which may last longer than the phone stores it. */
  #password: string;
  readonly #end = new AbortController();
  #request = new AbortController();
  /** The result of the newest request for the room's state. */
  #loaded: Promise<boolean> = Promise.resolve(false);
  /** The state that the room has pushed since the last request. Newer than the response to that request. */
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
    const leave = () => this.dispose(); // called after a logout or a change of account
    reaction(() => Session.uid, leave, { signal: this.life });
    reportUserState(this);
    this.loadConfig();
  }

  /** Ends when the user leaves, for whatever reason. */
  get life(): AbortSignal {
    return this.#end.signal;
  }

  /** Loads the room's state, also to try again. The newest request counts for all. True: the room has admitted the user. */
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
    const isFirst = !this.config;
    const news: Partial<UntrustedRoom> = {};
    this.#news = news;
    const question = { init: isFirst, password: this.#password, optimize, signal };
    const { password, ...answer } = await loadConfig(this.rid, question);
    if (signal.aborted) return !this.life.aborted && this.#loaded;
    if (password) this.#password = ""; // the password was wrong, or is missing
    if (answer.data) this.socket.open(toText(answer.data.socket)); // connects before the room is drawn
    // the pushed state also wins with an equal version, because a change of seats may keep the version
    const isOutrun = toInt(toObject(answer.data?.config).version) <= toInt(toObject(news.config).version);
    runInAction(() => {
      this.loading = false;
      this.needPassword = password ?? false;
      // once the room is open, a lost response is no error, because its connection pushes the state
      if (!this.config || !answer.isLost) this.error = answer.error;
      if (answer.data) this.apply({ ...answer.data, ...(isOutrun && news) });
      if (isFirst) this.voice.resumeSeat();
    });
    if (!answer.data) return false;
    this.voice.follow();
    return true;
  }

  /** Loads the room's state again for a user who has read why it does not open. */
  retry() {
    this.loading = true;
    return this.loadConfig({ optimize: true });
  }

  /** Tries a password, which the phone stores for a day. */
  setPassword(password: string) {
    PasswordManager.setValue(this.rid, password);
    this.#password = password;
    return this.loadConfig();
  }

  /** Applies a new state that the room has pushed. */
  applyState(data: Partial<UntrustedRoom>) {
    Object.assign(this.#news, data);
    this.apply(data);
  }

  /** Updates the room. What `data` does not contain stays as it was. */
  apply(data: Partial<UntrustedRoom>) {
    if ("config" in data) {
      const words: Record<string, unknown> = toObject(data.config);
      words.themeSwitchBackground ??= this.config?.data.get("themeSwitchBackground"); // later responses may lack this list
      this.config = upsertRecord(this.config, readRoomConfig, words);
      this.online ||= this.config.onlineNum;
    }
    if (Array.isArray(data.list)) {
      const seats = data.list.map((seat, index) => upsertRecord(this.positions[index], readRoomSeat, toObject(seat)));
      if (seats.length !== this.positions.length) this.positions.splice(0, Number.POSITIVE_INFINITY, ...seats);
    }
    const { config, list, ...others } = data;
    if (!toList(others.defends).length) delete others.defends; // not every refresh contains the user's own levels
    setChangedValues(this.data, others);
    Object.assign(this, readState(data));
    this.#play(nameOfGame(this.config));
  }

  /** Starts the game that the room names, and ends the one before. Called last, so that the state is complete. */
  #play(name: string) {
    if (name === (this.played?.name ?? "")) return;
    this.played?.end();
    this.played = createGameInstance(name, this);
  }

  /** Leaves at once, without asking. `reason`: shown to a user who did not leave by himself. */
  dispose(reason?: string) {
    if (this.life.aborted) return;
    if (currentRoomBox.get() === this) currentRoomBox.set(undefined);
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
  /** Whether the owner has a place of his own, separate from the eight seats. */
  get isEightPosition() {
    return this.positions.length === 8 && !this.game;
  }
  isEightOwner(uid: number) {
    return this.isEightPosition && uid === this.config?.uid;
  }
  /** Whether the user is the owner and has a place apart from the seats, where only his own taps change his voice. */
  get hasOwnPlace() {
    return this.isOwner && this.isEightPosition && !this.config?.nine;
  }
  /** The boss's seat, or -1. */
  get bossPosition() {
    return this.config?.paier && this.config.types !== "radio-defend" ? this.positions.length - 1 : -1;
  }
}
