import { observer } from "mobx-react-lite";
import { useRef, useState } from "react";
import { flushSync } from "react-dom";
import { Loading } from "../../../kit/loading/Loading";
import { NumText } from "../../../kit/marks/NumText";
import { TitleBadge } from "../../../kit/marks/TitleBadge";
import { BackButton, BaseAppBar } from "../../../kit/page/BaseAppBar";
import { Picture } from "../../../kit/pictures/Picture";
import type { MessageContent } from "../../../link/im/MessageContent";
import { ChatList, type ChatListHandle } from "../../../toolkit/ChatList";
import { hideKeyboard } from "../../../toolkit/keyboard";
import type { Entry } from "../../../toolkit/PageStack";
import { ScrollSentinel } from "../../../toolkit/ScrollSentinel";
import { ChatBar } from "../bar/ChatBar";
import { GiftLayer } from "../cards/gift/GiftLayer";
import { MagicLayer } from "../cards/magic/MagicLayer";
import type { ChatTarget } from "../register";
import { ChatModel } from "./ChatModel";
import css from "./ChatScreen.module.css";
import { chatBarActionsFor } from "./chatBarActionsFor";
import { MessageItem } from "./MessageItem";

export const open = (entry: Entry<ChatTarget>) => new ChatModel(entry);

const keyOf = ({ messageId }: MessageContent) => messageId;
const isOwn = ({ messageDirection, type }: MessageContent) => messageDirection !== "RECEIVE" && type !== "info";

export const View = observer(function ChatScreen({ model }: { model: ChatModel }) {
  const { lines, unread, title, peer, older, bar, hasBar } = model;
  const list = useRef<ChatListHandle>(null);
  const [draw] = useState(() => {
    const toNewest = () => flushSync(() => list.current?.toNewest()); // a scroll event before the next render would undo it
    return (message: MessageContent) => <MessageItem message={message} chat={model} toNewest={toNewest} />;
  });
  const rest = () => {
    hideKeyboard();
    bar.close();
  };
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
        actions={<Actions model={model} />}
      />
      <Top model={model} />
      {/* biome-ignore lint/a11y: keyboard users close the panel with its button */}
      <div className={css.lines} onClick={rest}>
        {!lines.messages.length && lines.hasOlder && (
          <div className={css.reads}>
            <Loading />
          </div>
        )}
        {model.board ? (
          <Board model={model} />
        ) : (
          <ChatList
            ref={list}
            lines={lines.messages}
            keyOf={keyOf}
            draw={draw}
            isOwn={isOwn}
            onOlder={lines.hasOlder ? older : undefined}
          />
        )}
      </div>
      {hasBar && <ChatBar model={model} />}
      <GiftLayer queue={model.gifts} />
      <MagicLayer flights={model.magic} />
    </div>
  );
});

/** The section above the messages. Takes no space until its code is loaded. */
const Top = observer(function Top({ model: { top } }: { model: ChatModel }) {
  const ready = top?.content?.value;
  return ready ? <ready.View model={ready.model} /> : null;
});

const Board = observer(function Board({ model }: { model: ChatModel }) {
  const { board = [], lines, older } = model;
  const isWhole = board.length === lines.messages.length;
  return (
    <div className={css.board}>
      {board.map((message) => (
        <MessageItem key={message.messageId} message={message} chat={model} />
      ))}
      {isWhole && lines.hasOlder && <ScrollSentinel key={board.length} onNear={older} />}
    </div>
  );
});

const Actions = observer(function Actions({ model }: { model: ChatModel }) {
  return chatBarActionsFor(model).map(({ label, icon, isAlive, act }) => (
    <button key={label} type="button" className={css.action} aria-label={label} onClick={act}>
      {isAlive ? (
        <span className={css.alive}>
          <Picture src={icon} width={16} height={14} />
        </span>
      ) : (
        <Picture src={icon} />
      )}
    </button>
  ));
});

const BackWith = ({ count }: { count: number }) => (
  <>
    <BackButton />
    <span className={css.others}>
      <NumText>({Math.min(count, 99)})</NumText>
    </span>
  </>
);
