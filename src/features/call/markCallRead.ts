import { Im } from "../../link/im/Im";

/** Whoever has answered a call, or refused it, finds nothing new in its chat, if it was all that waited there. */
export async function markCallRead(uid: number) {
  const newest = await Im.getConversationListByPage(50);
  const chat = newest.find(({ type, targetId }) => type === "private" && `${targetId}` === `${uid}`);
  if (chat?.unreadCount === 1) await Im.clearMessagesUnreadStatus("private", `${uid}`);
}
