import { makeAutoObservable, observableShallow, reaction } from "mobx";
import { Util } from "../../../base/phone/Util";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { announce } from "../../../toolkit/screenReaderText";
import { runAfter } from "../../../toolkit/timers";
import type { ChatRoomData } from "../session/ChatRoomData";
import { isDrawingMessage, isSeatEmote, type RoomMessage } from "../session/RoomMessage";
import { noticesOf } from "./notices";
import { tellGift } from "./tellGift";
import { WelcomesModel } from "./welcome/WelcomesModel";

export interface ChatRow {
  id: number;
  message: RoomMessage;
}

const kept = 50;
let count = 0;

/** The public lines as the room's page shows them: what was said before, then what comes. */
export class PublicChatModel {
  readonly rows: ChatRow[] = [];
  readonly welcomes: WelcomesModel;
  readonly #life: AbortSignal;
  #knowsHistory = false;
  /** Who comes in is greeted before he knows what was said: that line alone would jump when the others come. */
  #waits = false;
  /** The last line before his line to the room broke, until he has what was said since. Others may go on talking meanwhile. */
  #missedAfter: bigint | undefined;
  /** Lines on their way: a flood of them is drawn ten times a second, and in the background not at all. */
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
    this.loadHistory(); // who comes back to a room has joined it long ago
  }

  /** Each new line to the room brings what was said while there was none. What is pushed meanwhile stands in the answer too. */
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
    for (const notice of await noticesOf(this.room, this.#life)) this.add(notice);
  }

  /** When the line breaks: whoever comes back may hear something new, as his own greeting, before what he has missed. */
  #noteLast() {
    this.#missedAfter ??= this.#lines.reduce((last, { messageId = 0n }) => (messageId > last ? messageId : last), 0n);
    return this.#missedAfter;
  }

  /** What is shown, and what will be in a moment. */
  get #lines() {
    return [...this.rows.map(({ message }) => message), ...this.#coming];
  }

  /** What is shown stays where it is; what its reader has missed comes after it. */
  #catchUp(history: RoomMessage[], last: bigint) {
    const known = new Set(this.#lines.map(({ messageId }) => messageId));
    this.#coming.unshift(...history.filter(({ messageId = 0n }) => messageId > last && !known.has(messageId)));
    this.show();
  }

  /** Emotes of those on seats play there, and drawings on the game's board. */
  handleMessage(message: RoomMessage) {
    if (isSeatEmote(message) || isDrawingMessage(message)) return;
    if (Util.isAppActive) this.welcomes.greet(message.extra);
    tellGift(message);
    const { messageId } = message;
    const isKnown = messageId && this.#lines.some((line) => line.messageId === messageId); // it may come behind the history
    if (!isKnown) this.add(message);
  }

  add(message: RoomMessage) {
    if (this.#coming.push(message) > 1) return;
    runAfter(40, this.#life, () => requestAnimationFrame(this.show));
  }

  /** After a time in the background all that was missed can be read, until the next line. */
  show() {
    if (this.#waits || !this.#coming.length) return;
    const rows = this.#coming.splice(0).map((message) => ({ id: ++count, message }));
    const last = this.rows.length > 0 && rows.findLast(({ message }) => message.type === "message")?.message;
    if (last) announce(`${last.user?.name}：${last.message}`);
    this.rows.push(...rows);
    this.rows.splice(0, this.rows.length - Math.max(kept, rows.length));
  }

  clear() {
    this.rows.length = 0;
  }
}
