import { ConversationList } from "./ConversationList";
import { inbox } from "./Inbox";
import { R } from "./R";

export function open() {
  inbox.load();
  return { reload: inbox.load };
}

/** The first of the chat tab's lists. */
export const View = () => <ConversationList of="shown" empty={R.string("no_message")} />;
