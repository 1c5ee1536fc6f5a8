import type { ConversationType } from "../../../wire/im";
import { clock } from "../../base/clock";
import { preparePicture } from "../../base/media/preparePicture";
import { MainChannel } from "../../base/phone/MainChannel";
import { toItems } from "../../base/read";
import { loginLife } from "../../base/session/loginLife";
import { EventChannel } from "../../device/channel";
import { Conversation } from "./Conversation";
import { engine } from "./engine";
import { MessageContent } from "./MessageContent";
import { ownMessages } from "./ownMessages";
import { rememberPictureUrl } from "./pictureUrlOf";

const events = new EventChannel("rongcloud.message");
/** Sends calls that concern no account's messages, and so need not wait until these are open. */
const { ask } = engine;
const { read, change } = ownMessages;

function signed({ user }: MessageContent) {
  if (!user) throw new Error("A message without a sender");
  return user;
}

/** The messaging channel. Names and order of the arguments are fixed by its native side. */
export const Rongcloud = {
  connect: ownMessages.connect,
  logout: () => ask("logout"),
  /** Deletes all data of an account on this device. */
  forget: (uid: number) => ask("forget", { uid }),

  sendMessage: (type: ConversationType, targetId: string, message: MessageContent, pushContent = "", pushData = "") =>
    change("sendMessage", { type, targetId, content: message.toMessage(), pushContent, pushData }),

  /** Sends a picture. The browser's engine shrinks it itself, a phone app's gets the path of a shrunk file. */
  async sendImageMessage(
    type: ConversationType,
    targetId: string,
    message: MessageContent,
    photo: Blob,
    pushContent = "",
    pushData = "",
  ) {
    const sent = { type: "image", extra: message.extra, user: signed(message).toMap() };
    const login = loginLife();
    const isShrunkThere = await engine.knows("sendPhoto");
    login.throwIfAborted();
    if (isShrunkThere) return change("sendPhoto", { type, targetId, content: sent, photo });
    const file = await preparePicture(photo);
    const path = await MainChannel.writeFile(file);
    login.throwIfAborted();
    rememberPictureUrl(path, file);
    const content = { ...sent, imageUrl: `file://${path}`, full: true };
    return change("sendImageMessage", { type, targetId, content, pushContent, pushData });
  },

  async sendVoiceMessage(
    type: ConversationType,
    targetId: string,
    message: MessageContent,
    base64: string,
    duration: number,
    uri: string,
    pushContent = "",
    pushData = "",
  ) {
    const content = { type: "voice", base64, duration, uri, extra: message.extra, user: signed(message).toMap() };
    return change("sendMessage", { type, targetId, content, pushContent, pushData });
  },

  /** Sends a failed message again. */
  resendMessage: (messageId: number) => change("resendMessage", { messageId }),

  /** Stores a message on this device without sending it: as the newest, or at the place of its time. */
  async insertMessage(type: ConversationType, targetId: string, message: MessageContent) {
    const { sentTime } = message;
    const stored = { type, targetId, senderUserId: signed(message).id, content: message.toMessage() };
    return change("insertMessage", { ...stored, ...(sentTime && { sentTime }) });
  },

  getMessage: (messageId: number) => read("getMessage", { messageId }),
  recallMessage: (messageId: number) => change("recallMessage", { messageId }),
  deleteMessages: (messageIds: number[]) => change("deleteMessages", { messageIds }),
  setMessageExtra: (messageId: number, value: string) => change("setMessageExtra", { messageId, value }),

  /** A page of older messages. -1 starts at the newest, since engines have nothing before message 0. */
  async getHistoryMessages(type: ConversationType, targetId: string, oldestMessageId = -1, count = 20) {
    const messages = await read("getHistoryMessages", { type, targetId, oldestMessageId, count });
    return toItems(messages, MessageContent.fromJson);
  },
  async getConversationListByPage(count = 0, startTime = 0) {
    return toItems(await read("getConversationListByPage", { count, startTime }), Conversation.fromJson);
  },

  clearMessagesUnreadStatus: (type: ConversationType, targetId: string) =>
    change("clearMessagesUnreadStatus", { type, targetId }),
  removeConversation: (type: ConversationType, targetId: string) => change("removeConversation", { type, targetId }),
  setConversationToTop: (type: ConversationType, targetId: string, isTop: boolean) =>
    change("setConversationToTop", { type, targetId, isTop }),
  setConversationNotificationStatus: (type: ConversationType, targetId: string, isBlock: boolean) =>
    change("setConversationNotificationStatus", { type, targetId, isBlock }),
  getConversationNotificationStatus: (type: ConversationType, targetId: string) =>
    read("getConversationNotificationStatus", { type, targetId }),
  getTotalUnreadCount: () => read("getTotalUnreadCount"),
  sendReadReceiptMessage: (type: ConversationType, targetId: string, timestamp = 0) =>
    change("sendReadReceiptMessage", { type, targetId, timestamp: timestamp || clock.now }),

  /** Resolves when the recording has ended. */
  startRecordVoice: (): Promise<unknown> => ask("startRecordVoice"),
  finishRecordVoice: () => ask("finishRecordVoice"),
  cancelRecordVoice: () => ask("cancelRecordVoice"),
  startPlayVoice: (voice: string) => ask("startPlayVoice", voice),
  stopPlayVoice: () => ask("stopPlayVoice"),

  onMessageReceived: (listener: (event: unknown) => void, life: AbortSignal) => events.listen(listener, life),
};
