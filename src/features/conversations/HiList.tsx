import { observer } from "mobx-react-lite";
import { AsyncAction } from "../../kit/loading/AsyncAction";
import { BaseAppBar } from "../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../kit/page/OverflowScaffold";
import { ConversationList } from "./ConversationList";
import { markGreetingsRead } from "./conversationMenu";
import { inbox } from "./Inbox";
import { R } from "./R";

export function open() {
  inbox.load();
  return new AsyncAction(markGreetingsRead);
}

/** The conversations with strangers who wrote to the user. */
export const View = observer(function HiList({ model }: { model: AsyncAction<[]> }) {
  const bar = (
    <BaseAppBar
      title={R.string("say_hi")}
      actionTitle={R.string("all_have_read")}
      onPressed={model.busy ? undefined : model.run}
    />
  );
  return (
    <OverflowScaffold appBar={bar}>
      <ConversationList of="strangers" empty={R.string("no_greeting")} />
    </OverflowScaffold>
  );
});
