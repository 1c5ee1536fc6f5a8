import { Im } from "../../link/im/Im";

/** Marks the caller's chat as read after a call was answered or refused, if the call was all that was unread there. */
export async function markCallRead(uid: number) {
  const newest = await Im.getConversationListByPage(50);
  const chat = newest.find(({ type, targetId }) => type === "private" && `${targetId}` === `${uid}`);
  if (chat?.unreadCount === 1) await Im.clearMessagesUnreadStatus("private", `${uid}`);
}
