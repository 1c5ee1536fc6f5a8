import { writeClipboard } from "../../../device/clipboard";
import { RadioBottomSheet } from "../../../kit/RadioBottomSheet";
import { showError, Toast } from "../../../kit/Toast";
import type { ChatLines } from "../../../link/im/ChatLines";
import { Im } from "../../../link/im/Im";
import type { MessageContent } from "../../../link/im/MessageContent";
import type { ChatBarModel } from "../bar/ChatBarModel";
import { R } from "../R";

async function remove({ messageId }: MessageContent, lines: ChatLines) {
  if (await Im.deleteMessages([messageId])) lines.remove([messageId]);
}

/** What a long press offers. Only one's own words can be taken back. */
export async function openMenu(message: MessageContent, lines: ChatLines) {
  const { type, content = "", messageId, sentStatus, messageDirection } = message;
  const isOut = messageDirection !== "RECEIVE" && sentStatus !== "FAILED";
  const copy = () => writeClipboard(content).then(() => Toast.show(R.string("chat_item_copyed")));
  const recall = async () => {
    message.takeOver(await Im.recallMessage(messageId));
  };
  const items = [
    ...(type === "text" ? [{ label: R.string("chat_item_menu_copy"), act: copy }] : []),
    ...(isOut ? [{ label: R.string("chat_item_menu_recall"), act: recall }] : []),
    { label: R.string("chat_item_menu_delete"), act: () => remove(message, lines) },
  ];
  const chosen = await RadioBottomSheet.show(items, { title: R.string("chat_item_menu_title") });
  await chosen?.act().catch(showError);
}

/** A text goes out anew; of anything else only its owner has the file. */
export async function sendAgain(message: MessageContent, lines: ChatLines, bar: ChatBarModel) {
  if (message.type !== "text" || message.extra) return openMenu(message, lines);
  try {
    await remove(message, lines);
    await bar.say(message.content ?? "");
  } catch (error) {
    showError(error);
  }
}
