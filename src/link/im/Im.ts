import type { ConversationType } from "../../../wire/im";
import { eventCenter } from "../../base/events";
import { loginLife } from "../../base/session/loginLife";
import { invitations } from "./invitationsApi";
import { login } from "./login";
import { MessageContent } from "./MessageContent";
import { relayEngineEvent } from "./relayEngineEvent";
import "./messageSync"; // begins to wait for the first messages when it is imported
import { Rongcloud } from "./Rongcloud";

/** All operations with messages. Changes from outside arrive as events. */
export const Im = {
  /** Connects the messaging service, and keeps it in line with the app's logins. Called once at the start. */
  init() {
    Rongcloud.onMessageReceived(relayEngineEvent, new AbortController().signal).catch(reportError);
    login();
    eventCenter.addPermanentListener("event.login", login);
    eventCenter.addPermanentListener("event.logout", () => void Rongcloud.logout());
  },
  login,
  forget: Rongcloud.forget,

  /** Sends a message and returns its id once it is stored. An event reports whether it arrived. */
  async sendMessage(...message: Parameters<typeof Rongcloud.sendMessage>): Promise<number> {
    return (await Rongcloud.sendMessage(...message)).messageId;
  },

  async sendImageMessage(...message: Parameters<typeof Rongcloud.sendImageMessage>): Promise<number> {
    const { messageId } = await Rongcloud.sendImageMessage(...message);
    eventCenter.emit("im.message.send.image.added", messageId);
    return messageId;
  },

  async sendVoiceMessage(...message: Parameters<typeof Rongcloud.sendVoiceMessage>): Promise<number> {
    return (await Rongcloud.sendVoiceMessage(...message)).messageId;
  },

  resendMessage: Rongcloud.resendMessage,

  /** Adds a message on this device only. */
  async insertMessage(type: ConversationType, targetId: string, message: MessageContent): Promise<MessageContent | undefined> {
    try {
      return await Im.getMessage((await Rongcloud.insertMessage(type, targetId, message)).messageId);
    } catch {
      return undefined;
    }
  },

  getMessage: async (messageId: number) => MessageContent.fromJson(await Rongcloud.getMessage(messageId)),
  /** Recalls a message, and returns the notice that replaces it. */
  recallMessage: async (messageId: number) => MessageContent.fromJson(await Rongcloud.recallMessage(messageId)),
  deleteMessages: Rongcloud.deleteMessages,
  setMessageExtra: Rongcloud.setMessageExtra,
  getHistoryMessages: Rongcloud.getHistoryMessages,

  getConversationListByPage: Rongcloud.getConversationListByPage,
  getTotalUnreadCount: Rongcloud.getTotalUnreadCount,
  setConversationToTop: Rongcloud.setConversationToTop,
  sendReadReceiptMessage: Rongcloud.sendReadReceiptMessage,

  async clearMessagesUnreadStatus(type: ConversationType, targetId: string): Promise<boolean> {
    const cleared = await Rongcloud.clearMessagesUnreadStatus(type, targetId);
    if (cleared) eventCenter.emit("im.unread.clearall", 0);
    return cleared;
  },

  async removeConversation(type: ConversationType, targetId: string): Promise<boolean> {
    const login = loginLife();
    await Im.clearMessagesUnreadStatus(type, targetId);
    login.throwIfAborted();
    return Rongcloud.removeConversation(type, targetId);
  },

  /** Whether the conversation may send notifications. */
  getConversationNotificationStatus: async (type: ConversationType, targetId: string) =>
    (await Rongcloud.getConversationNotificationStatus(type, targetId)) === "1",
  setConversationNotificationStatus: async (type: ConversationType, targetId: string, block: boolean) =>
    (await Rongcloud.setConversationNotificationStatus(type, targetId, block)) === "1",

  ...invitations,
};
