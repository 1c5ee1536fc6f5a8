import { runAfter } from "../../toolkit/timers";
import { ConversationList } from "./ConversationList";
import { inbox } from "./Inbox";
import { R } from "./R";

export function open(life: AbortSignal) {
  if (inbox.shown)
    runAfter(500, life, inbox.load); // the list stands ready; looking for more would hold up the page
  else inbox.load();
  return { reload: inbox.load };
}

/** The first of the chat tab's lists. */
export const View = () => <ConversationList of="shown" empty={R.string("no_message")} />;
