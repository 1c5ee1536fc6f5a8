import { observer } from "mobx-react-lite";
import { ErrorData } from "../../kit/loading/ErrorData";
import { Loading } from "../../kit/loading/Loading";
import type { Conversation } from "../../link/im/Conversation";
import { messageSync } from "../../link/im/messageSync";
import { PullToRefresh } from "../../toolkit/PullToRefresh";
import { VirtualList } from "../../toolkit/VirtualList";
import { ConversationRow } from "./ConversationRow";
import { inbox } from "./Inbox";

const keyOf = ({ key }: Conversation) => key;
const draw = (conversation: Conversation) => <ConversationRow conversation={conversation} />;

/** A list of conversations that can be pulled to reload, or a text if it is empty. */
export const ConversationList = observer(function ConversationList({ of, empty }: { of: "shown" | "strangers"; empty: string }) {
  const { shown, error, load } = inbox;
  if (!shown && error) return <ErrorData message={error} onTap={load} />;
  if (!shown || !(shown.length || messageSync.isUpToDate)) return <Loading />;
  const rows = inbox[of] ?? [];
  return (
    <PullToRefresh refreshing={false} onRefresh={load} isEmpty={!rows.length}>
      {rows.length ? <VirtualList rows={rows} keyOf={keyOf} draw={draw} /> : <ErrorData message={empty} onTap={load} empty />}
    </PullToRefresh>
  );
});
