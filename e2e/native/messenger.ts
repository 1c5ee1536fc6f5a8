import { platform } from "../../src/base/phone/platform";
import { addressOf, fileAt, storeFile, textAt } from "./files";
import { type Fields, handleChannel } from "./handleChannel";

interface Message extends Fields {
  messageId: number;
  messageUId: string;
  conversationType: string;
  targetId: string;
  sentTime: number;
  sentStatus: string;
  messageDirection: string;
  objectName: string;
  content: Fields;
}

const base64Of = async (file: Blob) =>
  btoa(Array.from(new Uint8Array(await file.arrayBuffer()), (byte) => String.fromCharCode(byte)).join(""));

/** The messaging engine, with a connection to the provider and a store of its own. */
export function messenger() {
  /** The uid of the user whose messages are stored here. */
  let owner = "";
  let token = "";
  let last = 0;
  let socket: WebSocket | undefined;
  let messages: Message[] = [];
  let endRecording = (_keep: boolean): void => {};
  let playing: HTMLAudioElement | undefined;
  let sending: Promise<unknown> = Promise.resolve();
  const talks = new Map<string, Fields & { type: string; targetId: string; unreadCount: number }>();
  // Restored after a reload of the page, because in a phone app the messaging engine keeps running then.
  const kept = JSON.parse(sessionStorage.getItem("messenger") ?? "null");
  if (kept) {
    [owner, last, messages] = kept;
    for (const talk of kept[3]) talks.set(`${talk.type}.${talk.targetId}`, talk);
  }
  addEventListener("pagehide", () =>
    sessionStorage.setItem("messenger", JSON.stringify([owner, last, messages, [...talks.values()]])),
  );
  const asked = new Map<number, (answer: { code?: number; uid?: number }) => void>();
  const tell = (type: string, message: unknown) => events.tell({ type, message });

  function ask(op: string, question: Fields) {
    const id = asked.size + 1;
    socket?.send(JSON.stringify({ id, op, ...question }));
    return new Promise<{ code?: number; uid?: number }>((done) => asked.set(id, done));
  }
  const talkOf = (type: string, targetId: string) => {
    const key = `${type}.${targetId}`;
    const talk = talks.get(key) ?? { type, targetId, title: "", sentTime: 0, unreadCount: 0, isTop: false, isBlocked: false };
    talks.set(key, talk);
    return talk;
  };
  /** Replaces the addresses of pictures and voices by files on the phone. */
  function held(content: Fields): Fields {
    const { imageUrl, thumb, uri, ...rest } = content;
    const load = (path: unknown) => `file://${storeFile(fetch(`${path}`).then((answer) => answer.blob()))}`;
    if (rest.type === "image")
      return { ...rest, imageUrl: new URL(`${imageUrl}`, location.origin).href, thumb: load(thumb || imageUrl) };
    return rest.type === "voice" ? { ...rest, uri: load(uri) } : rest;
  }
  function add(message: Partial<Message> & Pick<Message, "conversationType" | "targetId" | "content">, senderUserId: string) {
    const isOwn = senderUserId === owner;
    const now = Date.now();
    const stored: Message = {
      messageId: messages.length + 1,
      messageUId: `${owner}.${crypto.randomUUID()}`,
      sentTime: now,
      receivedTime: now,
      senderUserId,
      senderId: senderUserId,
      objectName: "RC:TxtMsg",
      sentStatus: isOwn ? "SENT" : "RECEIVED",
      messageDirection: isOwn ? "SEND" : "RECEIVE",
      ...message,
    };
    messages.push(stored);
    const talk = talkOf(stored.conversationType, stored.targetId);
    Object.assign(talk, { sentTime: stored.sentTime, lastMessage: stored.content, title: message.title ?? talk.title });
    if (!isOwn) talk.unreadCount++;
    return stored;
  }

  async function take(entry: Fields, left: number) {
    const { message, recalled, receipt } = entry as Record<string, Message | undefined>;
    const known = messages.find(({ messageUId }) => messageUId === (message ?? recalled)?.messageUId);
    if (receipt) return tell("EVENT_READ_RECEIPT_RECEIVED", { targetId: receipt.targetId });
    if (recalled && known) {
      Object.assign(known, { content: recalled.content, objectName: "RC:RcNtf" });
      return tell("onMessageRecalled", { messageId: known.messageId, targetId: known.targetId });
    }
    if (!message) return;
    if (known) {
      Object.assign(known, { sentStatus: "SENT", sentTime: message.sentTime });
      return tell("msgSendOk", known.messageId);
    }
    const { type, uri } = message.content;
    if (platform === "ios" && type === "voice") message.content.audioData = await base64Of(await (await fetch(`${uri}`)).blob());
    const { read: _, ...news } = message;
    const isCommand = message.objectName === "RC:CmdMsg";
    const arrived = isCommand
      ? { ...news, messageId: 0 }
      : add({ ...news, content: held(message.content) }, `${message.senderUserId}`);
    tell("onReceived", { message: arrived, left });
  }

  async function deliver(message: Message) {
    const { base64: _, full: __, thumb: ___, ...content } = message.content;
    const place = content.type === "image" ? "imageUrl" : "uri";
    const file = await fileAt(content[place]);
    if (file) content[place] = await textAt("/im/media", { method: "POST", headers: { authorization: token }, body: file });
    if (file && content.type === "image") message.content.imageUrl = new URL(`${content[place]}`, location.origin).href;
    const { messageUId, conversationType, targetId, messageId } = message;
    const { code } = await ask("send", { messageUId, conversationType, targetId, content });
    if (!code) return content.type === "image" && tell("sendImageMessage.onSuccess", { messageId });
    message.sentStatus = "FAILED";
    tell("msgSendFailed", { messageId, errCode: code });
  }
  function send({ type, targetId, content }: { type: string; targetId: string; content: Fields }) {
    const local = { ...content, ...(content.type === "image" ? { thumb: content.imageUrl } : { audioData: content.base64 }) };
    const message = add({ conversationType: type, targetId, content: local, sentStatus: "SENDING" }, owner);
    sending = sending.then(() => deliver(message));
    return message;
  }
  const find = ({ messageId }: { messageId: number }) => {
    const message = messages.find((one) => one.messageId === messageId);
    if (!message) throw new Error("No such message");
    return message;
  };

  const events = handleChannel("rongcloud", {
    async connect(given) {
      socket?.close();
      token = given.token;
      const line = new WebSocket(`${location.origin.replace("http", "ws")}/im`);
      socket = line;
      line.onmessage = ({ data }) => {
        const told = JSON.parse(data);
        if (!told.log) return asked.get(told.id)?.(told);
        told.log.forEach((entry: Fields, index: number) => void take(entry, told.log.length - 1 - index));
        last = Math.max(last, told.upTo ?? told.log.at(-1)?.seq ?? 0);
      };
      line.onclose = ({ code }) => {
        if (socket !== line) return;
        tell("onConnectionStatusChanged", code === 4006 ? 6 : "disconnected");
        if (code !== 4006) setTimeout(() => socket === line && events.methods.connect?.(given as never), 500);
      };
      await new Promise((open) => (line.onopen = open));
      const { uid, code } = await ask("login", { token });
      if (!uid) throw new Error(`${code}`);
      if (owner !== `${uid}`) {
        messages = [];
        talks.clear();
        last = 0;
      }
      owner = `${uid}`;
      while ((await ask("sync", { since: last })).code === 1);
      tell("onConnectionStatusChanged", "connected");
      return "connected"; // the app only checks that this is not empty
    },
    logout() {
      const line = socket;
      socket = undefined;
      line?.close();
      return true;
    },
    forget: () => true,
    sendMessage: send,
    sendImageMessage: send,
    resendMessage(one) {
      void deliver(find(one));
      return find(one);
    },
    insertMessage: ({ type, targetId, senderUserId, content }) =>
      add({ conversationType: type, targetId, content }, senderUserId),
    getMessage: find,
    async recallMessage(one) {
      const { code } = await ask("recall", { messageUId: find(one).messageUId });
      if (code) throw new Error(`${code}`);
      return find(one);
    },
    deleteMessages({ messageIds }) {
      for (const messageId of messageIds) Object.assign(find({ messageId }), { targetId: "" });
      return true;
    },
    setMessageExtra: ({ messageId, value }) => !!Object.assign(find({ messageId }), { extra: value }),
    getHistoryMessages: ({ type, targetId, oldestMessageId, count }) =>
      messages
        .filter((one) => one.conversationType === type && one.targetId === targetId)
        .filter(({ messageId }) => oldestMessageId === -1 || messageId < oldestMessageId)
        .slice(-count)
        .reverse(),
    getConversationListByPage: () => [...talks.values()].sort((one, other) => Number(other.sentTime) - Number(one.sentTime)),
    getTotalUnreadCount: () => [...talks.values()].reduce((sum, { unreadCount }) => sum + unreadCount, 0),
    clearMessagesUnreadStatus({ type, targetId }) {
      talkOf(type, targetId).unreadCount = 0;
      return true;
    },
    removeConversation: ({ type, targetId }) => talks.delete(`${type}.${targetId}`),
    setConversationToTop: ({ type, targetId, isTop }) => !!Object.assign(talkOf(type, targetId), { isTop }),
    setConversationNotificationStatus: ({ type, targetId, isBlock }) =>
      Object.assign(talkOf(type, targetId), { isBlocked: isBlock }).isBlocked ? "0" : "1",
    getConversationNotificationStatus: ({ type, targetId }) => (talkOf(type, targetId).isBlocked ? "0" : "1"),
    async sendReadReceiptMessage({ type, targetId, timestamp }) {
      await ask("seen", { conversationType: type, targetId, upTo: last, receipt: timestamp });
      return 0;
    },
    async startRecordVoice() {
      const ended = new Promise<boolean>((end) => (endRecording = end));
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true }).catch(() => undefined);
      if (!stream) return { success: false };
      const recorder = new MediaRecorder(stream);
      const begun = performance.now();
      const seconds = () => (performance.now() - begun) / 1000;
      const telling = setInterval(() => tell("onRecordDurationChanged", seconds().toFixed(1)), 500);
      const piece = new Promise<Blob>((done) => (recorder.ondataavailable = ({ data }) => done(data)));
      recorder.start();
      const isKept = await ended;
      clearInterval(telling);
      const duration = isKept ? seconds() : 0;
      recorder.stop();
      const file = await piece;
      for (const track of stream.getTracks()) track.stop();
      return { success: true, data: { duration, base64: await base64Of(file), uri: storeFile(file) } };
    },
    finishRecordVoice: () => endRecording(true) ?? true,
    cancelRecordVoice: () => endRecording(false) ?? true,
    async startPlayVoice(voice) {
      const isTaken = platform === "ios" ? /^[\w+/]+=*$/.test(voice) : await fileAt(voice);
      if (!isTaken) throw new Error(`No voice: ${voice.slice(0, 40)}`);
      playing = new Audio(platform === "ios" ? `data:audio/webm;base64,${voice}` : await addressOf(voice));
      await playing.play();
      return "";
    },
    stopPlayVoice: () => playing?.pause() ?? true,
  });
  return events;
}
