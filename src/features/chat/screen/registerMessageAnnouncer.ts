import { eventCenter } from "../../../base/events";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import { announceToScreenReader } from "../../../toolkit/screenReaderText";

/** Announces new messages of the open chat to screen readers. */
export function registerMessageAnnouncer({ type, targetId, life }: ChatLines, isShown: () => boolean) {
  const tell = async (messageId: number) => {
    const { messageDirection, user, content } = await Im.getMessage(messageId);
    if (messageDirection === "RECEIVE" && isShown()) announceToScreenReader([user?.name, content].filter(Boolean).join("："));
  };
  const handleMessage = (messageId: number, { conversationType, targetId: id }: Record<string, unknown>) => {
    if (conversationType === type && `${id}` === targetId) tell(messageId).catch(console.warn);
  };
  eventCenter.addListener("im.message.received", ({ messageId, message }) => handleMessage(messageId, message), life);
}
