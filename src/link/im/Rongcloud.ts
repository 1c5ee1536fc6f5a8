import type { ConversationType } from "../../../wire/im";
import { clock } from "../../base/clock";
import { MainChannel } from "../../base/phone/MainChannel";
import { toItems } from "../../base/read";
import { EventChannel, MethodChannel } from "../../device/channel";
import { Conversation } from "./Conversation";
import { MessageContent } from "./MessageContent";
import { keepShown } from "./shownPicture";

const channel = new MethodChannel("rongcloud");
const events = new EventChannel("rongcloud.message");
const ask = <Answer>(method: string, argument?: unknown) => channel.invokeMethod(method, argument) as Promise<Answer>;

type Stored = { messageId: number };

function signed({ user }: MessageContent) {
  if (!user) throw new Error("A message without a sender");
  return user;
}

/** The messaging channel as its native side takes it: names and order of the arguments are fixed. */
export const Rongcloud = {
  connect: (token: string) => ask<string | null>("connect", { token }),
  logout: () => ask<boolean>("logout"),
  /** Deletes all that this device has of an account. */
  forget: (uid: number) => ask<boolean>("forget", { uid }),

  sendMessage: (type: ConversationType, targetId: string, message: MessageContent, pushContent = "", pushData = "") =>
    ask<Stored>("sendMessage", { type, targetId, content: message.toMessage(), pushContent, pushData }),

  async sendImageMessage(
    type: ConversationType,
    targetId: string,
    message: MessageContent,
    image: Blob,
    pushContent = "",
    pushData = "",
  ) {
    const user = signed(message).toMap();
    const path = await MainChannel.writeFile(image);
    keepShown(path, image);
    const content = {
      type: "image",
      imageUrl: `file://${path}`,
      full: true,
      extra: message.extra,
      user,
    };
    return ask<Stored>("sendImageMessage", { type, targetId, content, pushContent, pushData });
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
    return ask<Stored>("sendMessage", { type, targetId, content, pushContent, pushData });
  },

  /** For one that failed. */
  resendMessage: (messageId: number) => ask<Stored>("resendMessage", { messageId }),

  /** Stores a message on this device without sending it: as the newest, or where its time belongs. */
  async insertMessage(type: ConversationType, targetId: string, message: MessageContent) {
    const { sentTime } = message;
    const stored = { type, targetId, senderUserId: signed(message).id, content: message.toMessage() };
    return ask<Stored>("insertMessage", { ...stored, ...(sentTime && { sentTime }) });
  },

  getMessage: (messageId: number) => ask<unknown>("getMessage", { messageId }),
  recallMessage: (messageId: number) => ask<unknown>("recallMessage", { messageId }),
  deleteMessages: (messageIds: number[]) => ask<boolean>("deleteMessages", { messageIds }),
  setMessageExtra: (messageId: number, value: string) => ask<boolean>("setMessageExtra", { messageId, value }),

  /** From the newest with -1: engines have nothing before message 0. */
  async getHistoryMessages(type: ConversationType, targetId: string, oldestMessageId = -1, count = 20) {
    const messages = await ask("getHistoryMessages", { type, targetId, oldestMessageId, count });
    return toItems(messages, MessageContent.fromJson);
  },
  async getConversationListByPage(count = 0, startTime = 0) {
    return toItems(await ask("getConversationListByPage", { count, startTime }), Conversation.fromJson);
  },

  clearMessagesUnreadStatus: (type: ConversationType, targetId: string) =>
    ask<boolean>("clearMessagesUnreadStatus", { type, targetId }),
  removeConversation: (type: ConversationType, targetId: string) => ask<boolean>("removeConversation", { type, targetId }),
  setConversationToTop: (type: ConversationType, targetId: string, isTop: boolean) =>
    ask<boolean>("setConversationToTop", { type, targetId, isTop }),
  setConversationNotificationStatus: (type: ConversationType, targetId: string, isBlock: boolean) =>
    ask<string>("setConversationNotificationStatus", { type, targetId, isBlock }),
  getConversationNotificationStatus: (type: ConversationType, targetId: string) =>
    ask<string>("getConversationNotificationStatus", { type, targetId }),
  getTotalUnreadCount: () => ask<number>("getTotalUnreadCount"),
  sendReadReceiptMessage: (type: ConversationType, targetId: string, timestamp = 0) =>
    ask<number>("sendReadReceiptMessage", { type, targetId, timestamp: timestamp || clock.now }),

  /** Answers when the recording has ended. */
  startRecordVoice: () => ask<unknown>("startRecordVoice"),
  finishRecordVoice: () => ask<boolean>("finishRecordVoice"),
  cancelRecordVoice: () => ask<boolean>("cancelRecordVoice"),
  startPlayVoice: (voice: string) => ask<string>("startPlayVoice", voice),
  stopPlayVoice: () => ask<boolean>("stopPlayVoice"),

  onMessageReceived: (hear: (event: unknown) => void, life: AbortSignal) => events.listen(hear, life),
};
