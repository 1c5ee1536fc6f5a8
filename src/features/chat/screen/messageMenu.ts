/*
 * Builds and runs the menu of one chat message, and sends failed messages again. The menu holds
 * only the entries that fit the message, then runs the chosen one. Changes go to Im first and to
 * the chat's lines after that, so a failed call leaves the lines as they were.
 */
import { isUnrecallable } from "../../../../wire/cards";
import { clock } from "../../../base/clock";
import { writeClipboard } from "../../../device/clipboard";
import { RadioBottomSheet } from "../../../kit/dialogs/RadioBottomSheet";
import { showError, Toast } from "../../../kit/dialogs/Toast";
import type { ChatLines } from "../../../link/im/ChatLines";
import { messageKindOf } from "../../../link/im/cards";
import { Im } from "../../../link/im/Im";
import type { MessageContent } from "../../../link/im/MessageContent";
import { R } from "../R";
import type { ChatModel } from "./ChatModel";

/** How long a message can be recalled, in milliseconds. */
const recallable = 3 * 60_000;

async function remove({ messageId }: MessageContent, lines: ChatLines) {
  if (await Im.deleteMessages([messageId])) lines.remove([messageId]);
}

/** Opens the menu of a long press. Only the user's own messages can be recalled, for three minutes after they were sent. */
export async function openMenu(message: MessageContent, { lines, selection }: ChatModel) {
  const { messageId } = message;
  const copy = () => writeClipboard(message.content ?? "").then(() => Toast.show(R.string("chat_item_copyed")));
  const recall = async () => {
    // A rejected call is logged and leaves isBack undefined, so it ends in the same toast as a
    // false result.
    const isBack = await Im.recallMessage(messageId).catch(console.warn);
    if (!isBack) return Toast.show(R.string("chat_recall_failed"));
    await lines.read(messageId);
  };
  const items = () => [
    { label: R.string("chat_item_menu_delete"), act: () => remove(message, lines) },
    ...(hasWords(message) ? [{ label: R.string("chat_item_menu_copy"), act: copy }] : []),
    ...(isOut(message) ? [{ label: R.string("chat_item_menu_recall"), act: recall }] : []),
    { label: R.string("chat_item_menu_multi"), act: async () => selection.start(messageId) },
  ];
  const chosen = await RadioBottomSheet.show(items, { title: R.string("chat_item_menu_title") });
  // Without a choice nothing runs. An act must return a promise, as catch is called on its result;
  // this is why the act that starts the selection is async.
  await chosen?.act().catch(showError);
}

const hasWords = ({ type }: MessageContent) => type === "text" || type === "info";

function isOut(message: MessageContent) {
  const { type, sentStatus, sentTime, messageDirection } = message;
  const isOwn = messageDirection !== "RECEIVE" && type !== "rcnotify" && !isUnrecallable(type, messageKindOf(message));
  const hasLeft = sentStatus !== "FAILED" && sentStatus !== "SENDING";
  // The limit is 180,000 ms: a message sent 179 seconds ago passes, as does one sent exactly three
  // minutes ago, but not one sent 181 seconds ago.
  return isOwn && hasLeft && clock.now - sentTime <= recallable;
}

/** Sends a failed message again, as the newest one. A failed call is not repeated: only its menu opens. */
export async function sendAgain(message: MessageContent, chat: ChatModel, toNewest?: () => void) {
  if (messageKindOf(message) === "phone") return openMenu(message, chat);
  try {
    await Im.resendMessage(message.messageId);
    await chat.lines.read(message.messageId);
    // Reached only if both calls succeeded; an error skips it and is shown instead.
    toNewest?.();
  } catch (error) {
    showError(error);
  }
}
