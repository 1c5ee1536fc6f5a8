import { observer } from "mobx-react-lite";
import type { ChatModel } from "./ChatModel";
import css from "./ChatPane.module.css";

export const ChatPane = observer(function ChatPane({ model }: { model: ChatModel }) {
  return (
    <ol className={css.lines} role="log">
      {model.lines.toReversed().map((line) => (
        <li key={line.messageId}>
          {line.user?.uid ? `${line.user.name}：` : ""}
          {line.message}
        </li>
      ))}
    </ol>
  );
});
