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

/** The greetings' row is no conversation of its own, and of a kind that is unknown here nothing can be wanted. */
async function at({ type, targetId }: Conversation, act: Act) {
  const known = oneOf(conversationTypes, type);
  if (known) await act(known, targetId);
}

/** One by one, the whole inbox would be read anew between two of them. */
const together = 50;

/** One that fails does not keep the others from it. Loads on the way change the inbox, so they are a list of their own. */
async function withEach(conversations: Conversation[], act: Act) {
  const login = loginLife();
  for (let from = 0; from < conversations.length; from += together) {
    login.throwIfAborted(); // the next account may know the same people
    await Promise.all(conversations.slice(from, from + together).map((one) => at(one, act).catch(showError)));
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

/** What a long press on a row offers. */
export async function chooseRowAct(conversation: Conversation) {
  const pinning = { label: R.string(conversation.isTop ? "cancel_set_top" : "set_top"), run: () => pin(conversation) };
  const items = [
    ...(conversation.type === "hi" ? [] : [pinning]),
    { label: R.string("delete"), run: () => remove(conversation) },
  ];
  await showMenu(items, { title: R.string("operate_options") }).catch(showError);
}
