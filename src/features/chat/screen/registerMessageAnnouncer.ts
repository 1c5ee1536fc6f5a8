/*
 * Listens for received messages and reads those of this conversation out as sender and text. The
 * event serves only to match the conversation; the message itself is then fetched from Im.
 */
import { eventCenter } from "../../../base/events";
import { toText } from "../../../base/read";
import type { ChatLines } from "../../../link/im/ChatLines";
import { extraOf } from "../../../link/im/cards";
import { Im } from "../../../link/im/Im";
import { announceToScreenReader } from "../../../toolkit/screenReaderText";
import { emoteNames } from "../emotes/tables";

/** Announces new messages of the open chat to screen readers. */
export function registerMessageAnnouncer({ type, targetId, life }: ChatLines, isShown: () => boolean) {
  const tell = async (messageId: number) => {
    const message = await Im.getMessage(messageId);
    // Asked after the fetch, so that a chat hidden in the meantime stays silent.
    if (message.messageDirection !== "RECEIVE" || !isShown()) return;
    // An emote is read by its name in the table, anything else by its content.
    const text = emoteNames.get(toText(extraOf(message).icon)) ?? message.content;
    announceToScreenReader([message.user?.name, text].filter(Boolean).join("："));
  };
  const handleMessage = (messageId: number, { conversationType, targetId: id }: Record<string, unknown>) => {
    if (conversationType === type && `${id}` === targetId) tell(messageId).catch(console.warn);
  };
  eventCenter.addListener("im.message.received", ({ messageId, message }) => handleMessage(messageId, message), life);
}
