import { showMenu } from "../../kit/dialogs/showMenu";
import { showError } from "../../kit/dialogs/Toast";
import type { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";
import type { ConversationType } from "../../link/im/Rongcloud";
import { inbox } from "./Inbox";
import { R } from "./R";

type Which = [type: ConversationType, targetId: string];
const placeOf = ({ type, targetId }: Conversation): Which => [type as ConversationType, targetId];

/** One that fails does not keep the others from it. Loads on the way change the inbox, so they are a list of their own. */
async function withEach(conversations: Conversation[], act: (...place: Which) => Promise<unknown>) {
  for (const one of conversations) await act(...placeOf(one)).catch(showError);
  await inbox.load();
}

export const readAllGreetings = () =>
  withEach(
    inbox.strangers.filter(({ unreadCount }) => unreadCount > 0),
    Im.clearMessagesUnreadStatus,
  );

async function remove(conversation: Conversation) {
  if (conversation.type === "hi") return withEach(inbox.strangers, Im.removeConversation);
  await Im.removeConversation(...placeOf(conversation));
  await inbox.load();
}

async function pin(conversation: Conversation) {
  await Im.setConversationToTop(...placeOf(conversation), !conversation.isTop);
  await inbox.load();
}

/** What a long press on a row offers. */
export async function chooseAct(conversation: Conversation) {
  const pinning = { label: R.string(conversation.isTop ? "cancel_set_top" : "set_top"), run: () => pin(conversation) };
  const items = [
    ...(conversation.type === "hi" ? [] : [pinning]),
    { label: R.string("delete"), run: () => remove(conversation) },
  ];
  await showMenu(items, { title: R.string("operate_options") }).catch(showError);
}
