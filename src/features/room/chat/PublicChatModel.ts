import { makeAutoObservable, observableShallow, reaction } from "mobx";
import { Util } from "../../../base/phone/Util";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { announceToScreenReader } from "../../../toolkit/screenReaderText";
import { runAfter } from "../../../toolkit/timers";
import type { ChatRoomData } from "../session/ChatRoomData";
import { isDrawingMessage, isSeatEmote, type RoomMessage } from "../session/RoomMessage";
import { announceGift } from "./announceGift";
import { loadEntryNotices } from "./loadEntryNotices";
import { WelcomesModel } from "./welcome/WelcomesModel";

export interface ChatRow {
  id: number;
  message: RoomMessage;
}

const kept = 50;
let count = 0;

/** The public chat as the room's page shows it: the history, then new messages. */
export class PublicChatModel {
  readonly rows: ChatRow[] = [];
  readonly welcomes: WelcomesModel;
  readonly #life: AbortSignal;
  #knowsHistory = false;
  /** Whether new messages wait for the history, which would push them down. */
  #waits = false;
  /** The last message before the connection was lost, until those missed since then are loaded. */
  #missedAfter: bigint | undefined;
  /** Messages that are not drawn yet. Many are drawn at once, and none in the background. */
  #coming: RoomMessage[] = [];

  constructor(
    readonly room: ChatRoomData,
    life: AbortSignal,
  ) {
    this.#life = life;
    this.welcomes = new WelcomesModel(life);
    makeAutoObservable(this, { room: false, welcomes: false, rows: observableShallow }, { autoBind: true });
    room.events.addListener("room.lost", () => this.#noteLast(), life);
    room.events.addListener("room.line", this.loadHistory, life);
    room.events.addListener("room.message", this.handleMessage, life);
    const isShown = () => room.config?.displayMessage;
    reaction(isShown, (shown) => shown === false && this.clear(), { signal: life });
    this.loadHistory(); // the page of a room that was joined earlier gets no "room.line" event
  }

  /** Loads the history, or what was missed. Messages pushed meanwhile may be in it, too. */
  loadHistory(): SafePromise;
  async loadHistory() {
    this.#waits = !this.#knowsHistory;
    const last = this.#noteLast();
    const history = await this.room.chat.getHistoryMessages().catch(() => undefined);
    this.#waits = false;
    if (this.#life.aborted) return;
    if (!history) return this.show();
    this.#missedAfter = undefined;
    if (this.#knowsHistory) return this.#catchUp(history, last);
    this.#knowsHistory = true;
    const known = new Set(history.map(({ messageId }) => messageId));
    const pushed = this.#lines;
    this.#coming = [...history, ...pushed.filter(({ messageId }) => !messageId || !known.has(messageId))];
    this.clear();
    this.show();
    for (const notice of await loadEntryNotices(this.room, this.#life)) this.add(notice);
  }

  /** Stores the id of the last message when the connection is lost. Newer messages may arrive before the missed ones. */
  #noteLast() {
    this.#missedAfter ??= this.#lines.reduce((last, { messageId = 0n }) => (messageId > last ? messageId : last), 0n);
    return this.#missedAfter;
  }

  /** Messages that are shown, or will be in a moment. */
  get #lines() {
    return [...this.rows.map(({ message }) => message), ...this.#coming];
  }

  /** Adds the missed messages below those that are shown, which stay in place. */
  #catchUp(history: RoomMessage[], last: bigint) {
    const known = new Set(this.#lines.map(({ messageId }) => messageId));
    this.#coming.unshift(...history.filter(({ messageId = 0n }) => messageId > last && !known.has(messageId)));
    this.show();
  }

  /** Leaves out emotes of people on seats, which play there, and drawings, which the game's board shows. */
  handleMessage(message: RoomMessage) {
    if (isSeatEmote(message) || isDrawingMessage(message)) return;
    if (Util.isAppActive) this.welcomes.greet(message.extra);
    announceGift(message);
    const { messageId } = message;
    const isKnown = messageId && this.#lines.some((line) => line.messageId === messageId); // the history may have it
    if (!isKnown) this.add(message);
  }

  add(message: RoomMessage) {
    if (this.#coming.push(message) > 1) return;
    runAfter(40, this.#life, () => requestAnimationFrame(this.show));
  }

  /** Draws the new messages. A batch that was missed in the background may exceed `kept` until the next message. */
  show() {
    if (this.#waits || !this.#coming.length) return;
    const rows = this.#coming.splice(0).map((message) => ({ id: ++count, message }));
    const last = this.rows.length > 0 && rows.findLast(({ message }) => message.type === "message")?.message;
    if (last) announceToScreenReader(`${last.user?.name}：${last.message}`);
    this.rows.push(...rows);
    this.rows.splice(0, this.rows.length - Math.max(kept, rows.length));
  }

  clear() {
    this.rows.length = 0;
  }
}
