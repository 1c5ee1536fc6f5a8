import { type ConversationType, conversationTypes } from "../../../wire/im";
import { oneOf } from "../../base/read";
import { loginLife } from "../../base/session/loginLife";
import { showMenu } from "../../kit/dialogs/showMenu";
import { showError } from "../../kit/dialogs/Toast";
import type { Conversation } from "../../link/im/Conversation";
import { Im } from "../../link/im/Im";
import { inbox } from "./Inbox";
import { R } from "./R";

type Act = (type: ConversationType, targetId: string) => Promise<unknown>;

/** Runs an action on a conversation. Skips unknown kinds, and the row that leads to the strangers' greetings. */
async function at({ type, targetId }: Conversation, act: Act) {
  const known = oneOf(conversationTypes, type);
  if (known) await act(known, targetId);
}

/** How many actions run at the same time. One by one, each would make the inbox load all conversations again. */
const batchSize = 50;

/** Runs an action on each conversation, even if some fail. The array must stay the same while the inbox changes. */
async function withEach(conversations: Conversation[], act: Act) {
  const login = loginLife();
  for (let from = 0; from < conversations.length; from += batchSize) {
    login.throwIfAborted(); // the next account may have conversations with the same people
    await Promise.all(conversations.slice(from, from + batchSize).map((one) => at(one, act).catch(showError)));
  }
  await inbox.load();
}

export const markGreetingsRead = () =>
  withEach(
    inbox.strangers.filter(({ unreadCount }) => unreadCount > 0),
    Im.clearMessagesUnreadStatus,
  );

async function remove(conversation: Conversation) {
  if (conversation.type === "hi") return withEach(inbox.strangers, Im.removeConversation);
  await at(conversation, Im.removeConversation);
  await inbox.load();
}

async function pin(conversation: Conversation) {
  await at(conversation, (type, targetId) => Im.setConversationToTop(type, targetId, !conversation.isTop));
  await inbox.load();
}

/** Opens the menu of a row after a long press. */
export async function openConversationMenu(conversation: Conversation) {
  const pinning = { label: R.string(conversation.isTop ? "cancel_set_top" : "set_top"), run: () => pin(conversation) };
  const items = [
    ...(conversation.type === "hi" ? [] : [pinning]),
    { label: R.string("delete"), run: () => remove(conversation) },
  ];
  await showMenu(items, { title: R.string("operate_options") }).catch(showError);
}
