import type { Database } from "@sqlite.org/sqlite-wasm";
import { type ImContent, imErrorCodes } from "../../../wire/im";
import { PlatformException } from "../channel";
import type { ConversationKey } from "./Conversations";
import { ImConnection } from "./ImConnection";
import { MessageStore } from "./MessageStore";
import { preparePhoto, uploadMedia, voiceDataUrl } from "./media";
import { type ImChannelEvent, storeLogEntries } from "./storeLogEntries";

type Of<Argument> = ConversationKey & Argument;

const aSecond = 1000;
/** How long later messages wait for a file that is sent before them, in milliseconds. */
const courtesy = 6 * aSecond;

/**
 * The native side of the messaging channel: stores this device's messages, and sends them. The channel calls its methods by
 * name.
 */
export class Messenger {
  #store: MessageStore;
  readonly #tell: (happening: ImChannelEvent) => void;
  #line: ImConnection | undefined;
  #underWay = new Set<number>();
  /** Photos that are not shrunk yet. */
  #chosen = new Map<number, Blob>();
  /** By conversation: its last message with a file, as long as later messages wait for it. */
  #heavy = new Map<number, Promise<unknown>>();
  /** The pause before the next attempt. All waiting messages share it, so that they are sent in their order. */
  #pause: Promise<void> | undefined;
  #telling: Promise<void> | undefined;
  /** When a delayed message was last sent. */
  #lateAt = -aSecond;

  constructor(db: Database, tell: (happening: ImChannelEvent) => void) {
    this.#store = new MessageStore(db);
    this.#tell = tell;
  }

  get #conversations() {
    return this.#store.conversations;
  }

  /** Continues with a reopened store. The service sends what it lacks. */
  renew(db: Database) {
    const { owner, address, clock } = this.#store;
    this.#store = Object.assign(new MessageStore(db), { owner, address, clock });
    this.#line?.renew();
  }

  /** Sets the account and the service's address. Sent with every call, so that no account gets another one's data. */
  serve(uid: number, address: string) {
    const { owner, address: old } = this.#store;
    Object.assign(this.#store, { owner: uid, address });
    if (uid !== owner) this.#line?.close();
    else if (address !== old) this.#line?.renew();
  }

  /** Connects. A second call for the same login gets the result of the first. */
  connect({ token }: { token: string }): Promise<string> {
    const old = this.#line;
    if (old && !old.closed && old.token === token) return old.first;
    old?.close();
    const line = new ImConnection(token, this.#store.owner, {
      address: () => this.#store.address,
      since: () => this.#store.seq,
      past: () => this.#store.past,
      log: ({ log, ...part }) => storeLogEntries(this.#store, log, part).forEach(this.#tell),
      clock: this.#store.clock,
      opened: () => {
        for (const id of this.#store.waiting()) this.#deliver(id, true);
        this.#tellSeen();
      },
      changed: (status) => {
        if (this.#line === line) this.#tell({ type: "onConnectionStatusChanged", message: status });
      },
    });
    this.#line = line;
    return line.first;
  }

  logout() {
    this.#line?.close();
    return true;
  }

  forget({ uid }: { uid: number }) {
    if (uid === this.#store.owner) this.logout();
    return this.#store.forget(uid);
  }

  sendMessage({ type, targetId, content }: Of<{ content: ImContent & { base64?: string } }>) {
    const { base64, ...rest } = content;
    return this.#send({ type, targetId }, base64 ? { ...rest, uri: voiceDataUrl(base64) } : rest);
  }

  /** Sends a photo. The chat shows the page's own copy at once, as shrinking takes a moment. */
  sendPhoto({ type, targetId, content, photo, shown }: Of<{ content: ImContent; photo: Blob; shown: string }>) {
    return this.#send({ type, targetId }, { ...content, imageUrl: "", thumb: shown }, photo);
  }

  /** Stores the message before it is sent, so that a killed page sends it later. */
  #send(place: ConversationKey, content: ImContent, picture?: Blob) {
    const { owner } = this.#store;
    if (!owner) throw new PlatformException(`${imErrorCodes.noLine}`, "Nobody is logged in");
    const uid = `${owner}.${crypto.randomUUID()}`;
    const id = this.#store.add(place, { content, sender: `${owner}`, status: "SENDING", uid });
    if (picture) this.#chosen.set(id, picture);
    this.#deliver(id);
    return this.#store.get(id);
  }

  /** Sends a failed message again. The id stays, so that one that had arrived after all does not appear twice. */
  resendMessage({ messageId }: { messageId: number }) {
    if (this.#store.again(messageId)) this.#deliver(messageId);
    return this.getMessage({ messageId });
  }

  #deliver(id: number, hasWaited = false) {
    if (this.#underWay.has(id)) return;
    this.#underWay.add(id);
    const { conversation, isHeavy } = this.#store.loadOf(id);
    const before = this.#heavy.get(conversation);
    const arrival = this.#keepTrying(id, hasWaited || !!before, before);
    void arrival.finally(() => this.#underWay.delete(id)); // also when the store fails, as it is reopened then
    if (!isHeavy) return;
    const turn = Promise.race([arrival, new Promise((end) => setTimeout(end, courtesy))]).catch(() => {});
    this.#heavy.set(conversation, turn);
    void turn.then(() => this.#heavy.get(conversation) === turn && this.#heavy.delete(conversation));
  }

  /** Tries to send a message, for up to ten seconds while offline. The service's log reports its arrival. */
  async #keepTrying(id: number, hasWaited: boolean, before: Promise<unknown> | undefined) {
    const { owner } = this.#store;
    let code: number = imErrorCodes.noLine;
    // sends again after "too many messages" only if some of them had gathered while offline
    const isCrowd = () => hasWaited || performance.now() - this.#lateAt < aSecond;
    const mayArrive = () =>
      code === imErrorCodes.noLine || code === imErrorCodes.noAnswer || (code === imErrorCodes.tooMany && isCrowd());
    for (let tries = 0; tries < 20 && mayArrive(); tries++) {
      if (tries || this.#pause) {
        hasWaited = true;
        await this.#nextTry();
      }
      if (owner !== this.#store.owner) break;
      code = await this.#bring(id, before);
    }
    if (hasWaited) this.#lateAt = performance.now();
    if (!code || owner !== this.#store.owner || !this.#store.fail(id)) return;
    this.#tell({ type: "msgSendFailed", message: { messageId: id, errCode: code } });
  }

  #nextTry() {
    this.#pause ??= new Promise((again) => {
      setTimeout(() => {
        this.#pause = undefined;
        again();
      }, 500);
    });
    return this.#pause;
  }

  /** Makes one attempt to send a message. Returns the error code, or 0. */
  async #bring(id: number, before: Promise<unknown> | undefined): Promise<number> {
    const draft = this.#store.draft(id);
    const line = this.#line; // a later connection may belong to another account
    if (!draft || !line) return draft ? imErrorCodes.noLine : 0;
    if (draft.content.type === "image" && !draft.content.imageUrl) {
      const picture = await this.#shrink(id);
      if (!picture) return this.#store.has(id) ? imErrorCodes.damaged : 0;
      this.#store.place(id, picture);
      Object.assign(draft.content, picture);
    }
    for (const media of ["imageUrl", "uri"] as const) {
      const carried = draft.content[media];
      if (!carried?.startsWith("data:")) continue;
      const tell = (progress: number) =>
        this.#tell({ type: "sendImageMessage.onProgress", message: { messageId: id, progress } });
      const path = await uploadMedia(this.#store.address, line.token, carried, media === "imageUrl" ? tell : undefined);
      if (typeof path === "number") return path;
      this.#store.place(id, { [media]: path });
      draft.content[media] = path;
    }
    await before;
    if (!this.#store.has(id)) return 0; // the user has deleted it meanwhile
    const { code = 0 } = await line.ask("send", draft);
    if (!code && draft.content.type === "image") this.#tell({ type: "sendImageMessage.onSuccess", message: { messageId: id } });
    return code;
  }

  async #shrink(id: number) {
    const chosen = this.#chosen.get(id);
    if (!chosen) this.#store.remove([id]); // the page was killed meanwhile, and the picture is lost with it
    const picture = chosen && (await preparePhoto(chosen).catch(() => undefined));
    if (picture) this.#chosen.delete(id);
    return picture;
  }

  /** Adds a message that only this device has. */
  insertMessage({
    type,
    targetId,
    senderUserId,
    content,
    sentTime,
  }: Of<{ senderUserId: string; content: ImContent; sentTime?: number }>) {
    const line = { content, sender: senderUserId, status: "SENT", ...(sentTime && { sent: sentTime }) } as const;
    return this.#store.get(this.#store.add({ type, targetId }, line));
  }

  getMessage({ messageId }: { messageId: number }) {
    const message = this.#store.get(messageId);
    if (!message) throw new PlatformException("unknown", `This device has no message ${messageId}`);
    return message;
  }

  /** Recalls a message. The service replaces it on all devices, this one included, before it responds. */
  async recallMessage({ messageId }: { messageId: number }) {
    const { messageUId } = this.getMessage({ messageId });
    const { code } = (await this.#line?.ask("recall", { messageUId: `${messageUId}` })) ?? { code: imErrorCodes.noLine };
    if (code) throw new PlatformException(`${code}`, "The message could not be recalled");
    return this.getMessage({ messageId });
  }

  deleteMessages({ messageIds }: { messageIds: number[] }) {
    return this.#store.remove(messageIds);
  }

  setMessageExtra({ messageId, value }: { messageId: number; value: string }) {
    return this.#store.setExtra(messageId, value);
  }

  getHistoryMessages({ oldestMessageId, count, ...place }: Of<{ oldestMessageId: number; count: number }>) {
    return this.#store.history(place, oldestMessageId, count);
  }

  getConversationListByPage({ count, startTime }: { count: number; startTime: number }) {
    return this.#conversations.page(count, startTime);
  }

  getTotalUnreadCount() {
    return this.#conversations.unread;
  }

  clearMessagesUnreadStatus(place: ConversationKey) {
    this.#conversations.see(place, this.#store.seq);
    this.#tellSeen();
    return true;
  }

  removeConversation(place: ConversationKey) {
    return this.#conversations.hide(place);
  }

  setConversationToTop({ isTop, ...place }: Of<{ isTop: boolean }>) {
    return this.#conversations.setTop(place, isTop);
  }

  /** "1": the conversation may send notifications. */
  getConversationNotificationStatus(place: ConversationKey) {
    return this.#conversations.isMuted(place) ? "0" : "1";
  }

  setConversationNotificationStatus({ isBlock, ...place }: Of<{ isBlock: boolean }>) {
    this.#conversations.setMuted(place, isBlock);
    return this.getConversationNotificationStatus(place);
  }

  sendReadReceiptMessage({ timestamp, ...place }: Of<{ timestamp: number }>) {
    this.#conversations.receipt(place, timestamp);
    this.#tellSeen();
    return 0;
  }

  /** Reports read conversations to the service. Only one run at a time, so that each is reported once. */
  #tellSeen() {
    this.#telling ??= this.#tellAllSeen().finally(() => {
      this.#telling = undefined;
    });
  }

  async #tellAllSeen() {
    const line = this.#line;
    for (let goesOn = true; goesOn; ) {
      goesOn = false;
      for (const { id, ...seen } of this.#conversations.untold()) {
        const answer = await line?.ask("seen", seen);
        if (!answer || answer.code || line !== this.#line) continue;
        this.#conversations.told({ id, ...seen });
        goesOn = true;
      }
    }
  }
}
