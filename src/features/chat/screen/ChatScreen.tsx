import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { BackButton, BaseAppBar } from "../../../kit/BaseAppBar";
import { TitleBadge } from "../../../kit/badges/TitleBadge";
import { NumText } from "../../../kit/NumText";
import { Picture } from "../../../kit/Picture";
import type { MessageContent } from "../../../link/im/MessageContent";
import { ChatList } from "../../../toolkit/ChatList";
import type { Entry } from "../../../toolkit/PageStack";
import { ChatBar } from "../bar/ChatBar";
import { GiftLayer } from "../cards/gift/GiftLayer";
import { MagicLayer } from "../cards/magic/MagicLayer";
import { R } from "../R";
import type { Place } from "../register";
import { ChatModel } from "./ChatModel";
import css from "./ChatScreen.module.css";
import { MessageItem } from "./MessageItem";

export const open = (entry: Entry<Place>) => new ChatModel(entry);

const draws = new WeakMap<ChatModel, (message: MessageContent) => ReactNode>();
/** One function a chat, so that a new line draws no other row. */
function drawFor(model: ChatModel) {
  const draw =
    draws.get(model) ?? ((message: MessageContent) => <MessageItem message={message} lines={model.lines} bar={model.bar} />);
  draws.set(model, draw);
  return draw;
}
const keyOf = ({ messageId }: MessageContent) => messageId;

export const View = observer(function ChatScreen({ model }: { model: ChatModel }) {
  const { lines, unread, title, room, peer, older } = model;
  return (
    <div className={css.page}>
      <BaseAppBar
        title={
          <span className={css.title}>
            <span>{title}</span>
            <TitleBadge title={peer.value?.title ?? 0} />
          </span>
        }
        leading={unread > 0 ? <BackWith count={unread} /> : undefined}
        actions={
          room && (
            <button type="button" className={css.room} aria-label={R.string("chat_room")} onClick={room}>
              <Picture src={R.imagePath("in_room.svg")} width={16} height={14} />
            </button>
          )
        }
      />
      <div className={css.lines}>
        <ChatList lines={lines.messages} keyOf={keyOf} draw={drawFor(model)} onOlder={lines.hasOlder ? older : undefined} />
      </div>
      <ChatBar model={model} />
      <GiftLayer queue={model.gifts} />
      <MagicLayer flights={model.magic} />
    </div>
  );
});

const BackWith = ({ count }: { count: number }) => (
  <>
    <BackButton />
    <NumText>({count > 99 ? "99+" : count})</NumText>
  </>
);
