import { autorun, makeAutoObservable, observableRef, reaction, runInAction, when } from "mobx";
import { houseAccounts } from "../../../../wire/houseAccounts";
import { clock } from "../../../base/clock";
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { System } from "../../../base/phone/System";
import { Util } from "../../../base/phone/Util";
import { toObject } from "../../../base/read";
import { reportStatistics } from "../../../base/reports/reports";
import { Session } from "../../../base/session/Session";
import { getMessageDiff } from "../../../base/words/times";
import { Toast } from "../../../kit/dialogs/Toast";
import { AsyncAction } from "../../../kit/loading/AsyncAction";
import { keepFresh } from "../../../kit/loading/keepFresh";
import { Query } from "../../../kit/loading/Query";
import { isPageVisible } from "../../../kit/page/isPageVisible";
import { LazySection } from "../../../kit/page/LazySection";
import { CachedNames } from "../../../link/CachedNames";
import { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import { isNotice, type MessageContent } from "../../../link/im/MessageContent";
import { Rongcloud } from "../../../link/im/Rongcloud";
import { userRelations } from "../../../link/userRelations";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import type { Entry } from "../../../toolkit/PageStack";
import type { SafePromise } from "../../../toolkit/SafePromise";
import { runAfter, throttleAsync } from "../../../toolkit/timers";
import { ChatBarModel } from "../bar/ChatBarModel";
import { chatWarning } from "../bar/ChatWarning";
import { Suggestions } from "../bar/Suggestions";
import { GiftQueue } from "../cards/gift/GiftQueue";
import { MagicFlights } from "../cards/magic/MagicFlights";
import "../cards/register";
import { loadPeer, type Peer } from "../chatApi";
import { R } from "../R";
import type { ChatTarget } from "../register";
import { MessageSelection } from "./MessageSelection";
import { registerMessageAnnouncer } from "./registerMessageAnnouncer";
import { registerSendFailureNotices } from "./registerSendFailureNotices";

/** How many messages are shown in the chat with the account that offers orders. */
const offers = 20;

const isOf = (place: ChatTarget, { conversationType, targetId }: Record<string, unknown>) =>
  conversationType === place.type && targetId === `${place.targetId}`;

/** A day in seconds. After a mute that is longer, the chat does not reload by itself. */
const day = 86_400;
const minuteOf = (time: number) => Math.floor(time / 60_000);

/** One conversation: the other side, the messages, and whether the user may write. */
export class ChatModel {
  readonly lines: ChatLines;
  readonly peer: Query<Peer>;
  readonly bar: ChatBarModel;
  readonly gifts: GiftQueue;
  readonly magic: MagicFlights;
  readonly selection: MessageSelection;
  /** The section above the messages, in a chat with another person. */
  readonly top: LazySection<"chat/top"> | undefined;
  /** Suggested questions, if the other side is a help desk. */
  suggestions: Suggestions | undefined = undefined;
  /** The last known name of the other side, which stays when the user is removed from a group. */
  name: string;
  /** The number of unread messages in all conversations. */
  unread = 0;
  /** Opens the room that the other side is in by now. */
  readonly enterPeerRoom = new AsyncAction(async () => {
    await abortIfLeft(this.peer.reload());
    const rid = this.peer.value?.rid;
    if (rid) getManager("room").openChatRoomScreenShow(rid);
    else Toast.show(R.string("chat_room_left"));
  });

  constructor(readonly entry: Entry<ChatTarget>) {
    const { args, life } = entry;
    const { type, targetId } = args;
    this.name = args.title;
    this.lines = new ChatLines(type, `${targetId}`, life);
    this.peer = new Query(life, (signal) => loadPeer(args, signal));
    this.bar = new ChatBarModel(this.lines, args);
    this.gifts = new GiftQueue(this.lines, entry);
    this.magic = new MagicFlights(entry);
    this.selection = new MessageSelection(this.lines);
    // false for the user's own chat, too, where he can write notes
    const isOther = type === "private" && !System.isSystemUser(targetId) && targetId !== Session.uid;
    this.top = isOther ? new LazySection("chat/top", life, this.#peer(args)) : undefined;
    makeAutoObservable(this, { entry: false, enterPeerRoom: false, suggestions: observableRef }, { autoBind: true });
    entry.closesFirst = () => (this.selection.isOn ? this.selection.end : this.bar.panel && this.bar.close);
    reportStatistics("chat.into");
    reaction(() => this.board ?? this.lines.messages, this.#labelTimes, { signal: life });
    life.addEventListener("abort", () => Rongcloud.stopPlayVoice().catch(() => {}), { once: true });
    registerSendFailureNotices(this.lines);
    registerMessageAnnouncer(this.lines, () => isPageVisible(entry));
    if (this.hasBar) chatWarning.watch(life);
    this.#followPeer();
    const count = this.#followUnread();
    if (!Session.isLogined) this.#comeAgain();
    void this.older().then(count);
  }

  /** Marks visible messages as read. Returns the function that counts all unread messages. */
  #followUnread() {
    const { entry, lines } = this;
    const { args, life } = entry;
    const seen = () => isPageVisible(entry) && lines.messages.at(-1)?.messageId;
    const read = throttleAsync(500, life, this.#read);
    autorun(() => seen() && read(), { signal: life });
    const count = throttleAsync(500, life, this.count);
    // skips messages of this chat while it is visible: they are read in a moment, and the number would flicker
    const countOthers = ({ message }: Record<string, unknown>) => (seen() && isOf(args, toObject(message))) || count();
    eventCenter.addListener("im.unread.changed", countOthers, life);
    eventCenter.addListener("im.unread.clearall", count, life);
    eventCenter.addListener("im.message.recall", count, life);
    eventCenter.addListener("im.past.received", count, life);
    return count;
  }

  /** Applies what is known about the other side, and loads it again when it may have changed. */
  #followPeer() {
    const { peer, entry } = this;
    const { args, life } = entry;
    reaction(
      () => peer.value?.name,
      (name) => name && (this.name = name),
      { signal: life },
    );
    when(
      () => peer.value?.isHelpDesk === true,
      () => (this.suggestions = new Suggestions(this.bar, life)),
      { signal: life },
    );
    when(() => (peer.value?.verify ?? 0) > 0, this.#askWho, { signal: life });
    const waitFor = (end = 0) => {
      const left = end - clock.unix;
      if (left > 0 && left < day) runAfter((left + 1) * 1000, life, peer.reload);
    };
    reaction(() => peer.value?.mutedUntil, waitFor, { signal: life });
    const isBack = (status: unknown) => status === "connected" && peer.answer.is === "failed";
    eventCenter.addListener("im.conn.changed", (status) => isBack(status) && peer.reload(), life);
    keepFresh(entry, peer.reload);
    const lookAgain = throttleAsync(3000, life, peer.reload);
    // a message may mean that its sender now accepts messages, and a notice may change who may write in a group
    const isClosed = () => peer.answer.is === "failed" || !!peer.value?.closed;
    const isNews = (message: Record<string, unknown>) => isOf(args, message) && (isClosed() || isNotice(message));
    eventCenter.addListener("im.message.received", ({ message }) => isNews(message) && lookAgain(), life);
  }

  /** The data for the section above the messages. */
  #peer({ targetId: uid, skill }: ChatTarget) {
    const { peer } = this;
    return {
      uid,
      skill,
      get follows() {
        return userRelations.isFollowed(uid);
      },
      get guards() {
        return peer.value?.guards;
      },
    };
  }

  /** The name above the chat. Follows the user's own name for the other side, also if it is set on another phone. */
  get title() {
    const { type, targetId } = this.entry.args;
    const known = this.peer.value || !this.name ? CachedNames.instance.find(targetId, type) : undefined;
    return known?.markName || this.name;
  }

  /** Whether there is an input bar. Most service accounts only send. */
  get hasBar() {
    const { type, targetId } = this.entry.args;
    return type === "group" || !System.isSystemUser(targetId) || System.isChatOnline(targetId);
  }

  /** The messages of accounts that report orders, newest first, as only new orders are still open. */
  get board(): readonly MessageContent[] | undefined {
    const { type, targetId } = this.entry.args;
    if (type !== "private" || !(targetId === houseAccounts.dispatcher || System.isChatOrderNotify(targetId))) return undefined;
    const newestFirst = this.lines.messages.toReversed();
    return targetId === houseAccounts.dispatcher ? newestFirst.slice(0, offers) : newestFirst;
  }

  /** The text over the input bar that tells why the user cannot write. */
  get notice(): string | undefined {
    if (Session.getInt("deleted") > 1) return R.string("chat_sendmessage_unable");
    const { answer } = this.peer;
    const { type, targetId } = this.entry.args;
    if (answer.is === "loading")
      return R.string(type === "group" && System.isFamily(targetId) ? "chat_net_loading_info" : "chat_wait_for_loading");
    return answer.is === "failed" ? answer.text : answer.value.closed;
  }

  older(): SafePromise;
  async older() {
    if (this.entry.ended) return; // a guest has no messages, and the page is drawn until it has closed
    await this.lines.older().catch(reportError);
  }

  async count() {
    const count = await Im.getTotalUnreadCount().catch(() => this.unread);
    runInAction(() => (this.unread = count));
  }

  /** Closes a chat that a guest opened by a link, and opens it again after his login. */
  #comeAgain() {
    this.entry.close();
    getManager("chat").openUserChatScreen(this.entry.args);
  }

  /** Leads to the phone number or the identity check that this chat requires. */
  #askWho = () => {
    const type = this.peer.value?.verify;
    if (!Util.isQuorin || (type !== 1 && type !== 2)) return;
    this.entry.close();
    getManager("main").openAuthDialog({ type });
  };

  /** Shows the time above the first message of each minute. */
  #labelTimes = () => {
    let last = 0;
    for (const message of this.board ?? this.lines.messages) {
      const minute = minuteOf(message.sentTime);
      const label = minute === last ? undefined : getMessageDiff(message.sentTime / 1000);
      if (message.displayTime !== label) runInAction(() => (message.displayTime = label));
      last = minute;
    }
  };

  /** Marks the conversation as read. Throttled by the caller, because each call makes all unread counts load again. */
  #read = async () => {
    const { type, targetId, messages } = this.lines;
    Im.clearMessagesUnreadStatus(type, targetId).catch(() => {});
    const last = messages.findLast(({ messageDirection }) => messageDirection === "RECEIVE");
    if (type === "private" && last) Im.sendReadReceiptMessage(type, targetId, last.sentTime).catch(() => {});
  };
}
