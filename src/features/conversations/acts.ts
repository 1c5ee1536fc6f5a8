import { RadioBottomSheet } from "../../kit/RadioBottomSheet";
import { showError } from "../../kit/Toast";
import type { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";
import type { ConversationType } from "../../link/im/Rongcloud";
import { inbox } from "./Inbox";
import { R } from "./R";

type Place = [type: ConversationType, targetId: string];
const placeOf = ({ type, targetId }: Conversation): Place => [type as ConversationType, targetId];

/** One that fails does not keep the others from it. */
async function withAllStrangers(act: (...place: Place) => Promise<unknown>) {
  const places = inbox.strangers.map(placeOf); // loads on the way change the list
  for (const place of places) await act(...place).catch(showError);
  await inbox.load();
}

export const readAllGreetings = () => withAllStrangers(Im.clearMessagesUnreadStatus);

async function remove(conversation: Conversation) {
  if (conversation.type === "hi") return withAllStrangers(Im.removeConversation);
  await Im.removeConversation(...placeOf(conversation));
  await inbox.load();
}

async function pin(conversation: Conversation) {
  await Im.setConversationToTop(...placeOf(conversation), !conversation.isTop);
  await inbox.load();
}

/** What a long press on a row offers. */
export async function chooseAct(conversation: Conversation) {
  const pinning = { label: R.string(conversation.isTop ? "cancel_set_top" : "set_top"), run: pin };
  const items = [...(conversation.type === "hi" ? [] : [pinning]), { label: R.string("delete"), run: remove }];
  const chosen = await RadioBottomSheet.show(items, { title: R.string("operate_options") });
  await chosen?.run(conversation).catch(showError);
}
