import type { Database } from "@sqlite.org/sqlite-wasm";
import { type ImContent, imErrorCodes } from "../../../wire/im";
import { PlatformException } from "../channel";
import type { ConversationKey } from "./Conversations";
import { MessageStore } from "./MessageStore";
import { preparePhoto, upload, voiceAddress } from "./media";
import { ServiceLine } from "./ServiceLine";
import { type ImChannelEvent, takeLog } from "./takeLog";

type Of<Argument> = ConversationKey & Argument;

const aSecond = 1000;
/** So long words wait for the picture that was chosen before them. */
const courtesy = 6 * aSecond;

/**
 * The native side of the app's messaging channel: the messages of this device and their way to the service.
 * Its methods are the channel's, by name.
 */
export class Messenger {
  #store: MessageStore;
  readonly #tell: (happening: ImChannelEvent) => void;
  #line: ServiceLine | undefined;
  #underWay = new Set<number>();
  /** Photos that are still being made smaller. */
  #chosen = new Map<number, Blob>();
  /** By conversation: its last message with a file, while others are to stay behind it. */
  #heavy = new Map<number, Promise<unknown>>();
  /** While there is no line. All that waits tries again together, so it leaves in the order in which it was written. */
  #pause: Promise<void> | undefined;
  #telling: Promise<void> | undefined;
  /** When one left that had waited. */
  #lateAt = -aSecond;

  constructor(db: Database, tell: (happening: ImChannelEvent) => void) {
    this.#store = new MessageStore(db);
    this.#tell = tell;
  }

  get #conversations() {
    return this.#store.conversations;
  }

  /** Goes on with an empty store, which the service fills. */
  renew(db: Database) {
    const { owner, address, clock } = this.#store;
    this.#store = Object.assign(new MessageStore(db), { owner, address, clock });
    this.#line?.renew();
  }

  /** Whose device this is now, and where the service is. Told with every call, so an old account never answers a new one. */
  serve(uid: number, address: string) {
    const { owner, address: old } = this.#store;
    Object.assign(this.#store, { owner: uid, address });
    if (uid !== owner) this.#line?.close();
    else if (address !== old) this.#line?.renew();
  }

  /** Asked again for the same login, it gives that one's answer. */
  connect({ token }: { token: string }): Promise<string> {
    const old = this.#line;
    if (old && !old.closed && old.token === token) return old.first;
    old?.close();
    const line = new ServiceLine(token, this.#store.owner, {
      address: () => this.#store.address,
      since: () => this.#store.seq,
      past: () => this.#store.past,
      log: ({ log, ...part }) => takeLog(this.#store, log, part).forEach(this.#tell),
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
    return this.#send({ type, targetId }, base64 ? { ...rest, uri: voiceAddress(base64) } : rest);
  }

  /** It stands in its chat at once, as the page shows it. To make it smaller takes a moment. */
  sendPhoto({ type, targetId, content, photo, shown }: Of<{ content: ImContent; photo: Blob; shown: string }>) {
    return this.#send({ type, targetId }, { ...content, imageUrl: "", thumb: shown }, photo);
  }

  /** It is stored before it leaves, so a killed page sends it later. */
  #send(place: ConversationKey, content: ImContent, picture?: Blob) {
    const { owner } = this.#store;
    if (!owner) throw new PlatformException(`${imErrorCodes.noLine}`, "Nobody is logged in");
    const uid = `${owner}.${crypto.randomUUID()}`;
    const id = this.#store.add(place, { content, sender: `${owner}`, status: "SENDING", uid });
    if (picture) this.#chosen.set(id, picture);
    this.#deliver(id);
    return this.#store.get(id);
  }

  /** It keeps its number at the service, so one that had arrived after all is not there twice. */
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
    void arrival.finally(() => this.#underWay.delete(id)); // also when the store fails: it is opened anew
    if (!isHeavy) return;
    const turn = Promise.race([arrival, new Promise((end) => setTimeout(end, courtesy))]).catch(() => {});
    this.#heavy.set(conversation, turn);
    void turn.then(() => this.#heavy.get(conversation) === turn && this.#heavy.delete(conversation));
  }

  /** The service's log tells when it arrived. Ten seconds without a line end the wait. */
  async #keepTrying(id: number, hasWaited: boolean, before: Promise<unknown> | undefined) {
    const { owner } = this.#store;
    let code: number = imErrorCodes.noLine;
    // too many at a time are the user's doing, unless some of them had gathered for want of a line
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

  /** One try; gives the code of its failure, or 0. */
  async #bring(id: number, before: Promise<unknown> | undefined): Promise<number> {
    const draft = this.#store.draft(id);
    const line = this.#line; // the next one may be another account's
    if (!draft || !line) return draft ? imErrorCodes.noLine : 0;
    if (draft.content.type === "image" && !draft.content.imageUrl) {
      const picture = await this.#shrink(id);
      if (!picture) return this.#store.has(id) ? imErrorCodes.unfit : 0;
      this.#store.place(id, picture);
      Object.assign(draft.content, picture);
    }
    for (const media of ["imageUrl", "uri"] as const) {
      const carried = draft.content[media];
      if (!carried?.startsWith("data:")) continue;
      const tell = (progress: number) =>
        this.#tell({ type: "sendImageMessage.onProgress", message: { messageId: id, progress } });
      const path = await upload(this.#store.address, line.token, carried, media === "imageUrl" ? tell : undefined);
      if (typeof path === "number") return path;
      this.#store.place(id, { [media]: path });
      draft.content[media] = path;
    }
    await before;
    if (!this.#store.has(id)) return 0; // its user deleted it meanwhile
    const { code = 0 } = await line.ask("send", draft);
    if (!code && draft.content.type === "image") this.#tell({ type: "sendImageMessage.onSuccess", message: { messageId: id } });
    return code;
  }

  async #shrink(id: number) {
    const chosen = this.#chosen.get(id);
    if (!chosen) this.#store.remove([id]); // its page died in that moment, and the picture with it
    const picture = chosen && (await preparePhoto(chosen).catch(() => undefined));
    if (picture) this.#chosen.delete(id);
    return picture;
  }

  /** A line that only this device has. */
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

  /** The service replaces it for everybody, this device included, before it answers. */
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

  /** "1": the conversation may call its user. */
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

  /** One run tells of each once, however many conversations are looked at while it waits for an answer. */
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
