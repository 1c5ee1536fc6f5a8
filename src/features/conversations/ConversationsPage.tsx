import { runAfter } from "../../toolkit/timers";
import { ConversationList } from "./ConversationList";
import { inbox } from "./Inbox";
import { R } from "./R";

export function open(life: AbortSignal) {
  if (inbox.shown)
    runAfter(500, life, inbox.load); // the known list is shown at once, and loading it now would delay the page
  else inbox.load();
  return { reload: inbox.load };
}

/** The first list of the message tab. */
export const View = () => <ConversationList of="shown" empty={R.string("no_message")} />;
