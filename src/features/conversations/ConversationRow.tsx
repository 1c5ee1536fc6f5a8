import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { getManager } from "../../base/managers";
import { System } from "../../base/phone/System";
import { getDateDiff } from "../../base/words/times";
import { GroupIconCircle } from "../../kit/people/GroupIconCircle";
import { PersonRow } from "../../kit/people/PersonRow";
import { RoomPill } from "../../kit/people/RoomPill";
import { Picture } from "../../kit/pictures/Picture";
import { CachedNames } from "../../link/CachedNames";
import type { Conversation } from "../../link/im/Conversation";
import { userStates } from "../../link/States";
import { longPressProps } from "../../toolkit/pressable";
import { stack } from "../../toolkit/stack";
import css from "./ConversationRow.module.css";
import { openConversationMenu } from "./conversationMenu";
import { inbox } from "./Inbox";
import { R } from "./R";
import { systemIconOf } from "./systemIconOf";

/** The highest number on the badge. */
const mostUnread = 99;

/** A conversation with its newest message. */
export const ConversationRow = observer(function ConversationRow({ conversation }: { conversation: Conversation }) {
  const { type, targetId, uid, lastMessage, unreadCount, sentTime, isTop } = conversation;
  const isPrivate = type === "private";
  useEffect(() => {
    if (isPrivate) inbox.loadPresence(uid);
  }, [isPrivate, uid]);
  const named = type === "hi" ? undefined : CachedNames.instance.find(uid, isPrivate ? "private" : "group");
  const sender = lastMessage?.user?.id === targetId ? lastMessage.user : undefined;
  const name = named?.markName ?? sender?.name ?? conversation.title;
  const state = isPrivate ? userStates.of(uid) : undefined;
  const picture = systemIconOf(type, uid);
  const isOfGroup = type === "group" && !System.isFamily(uid) && !!named?.members.length;
  const open = () =>
    type === "hi"
      ? stack.push("/HiList", undefined)
      : getManager("chat").openUserChatScreen({ type: isPrivate ? "private" : "group", targetId: uid, title: name });
  return (
    <div className={css.row} data-top={isTop} {...longPressProps(() => openConversationMenu(conversation))}>
      <PersonRow
        who={{ uid, name, icon: named?.portraitUri ?? sender?.portraitUri ?? "", online: state?.online ?? false }}
        unread={Math.min(unreadCount, mostUnread)}
        face={picture ? <Picture src={picture} width={60} /> : isOfGroup && <GroupIconCircle icons={named.members} />}
        badges={state && state.room > 0 && <Room rid={state.room} prefix={state.prefix} />}
        line={
          <>
            {(type === "hi" || (isPrivate && System.isSystemUser(uid))) && <em className={css.office}>{R.string("office")}</em>}
            <span className={css.text}>{lastMessage?.content.replace(/\s/g, "")}</span>
            <time>{getDateDiff(Math.floor(sentTime / 1000))}</time>
          </>
        }
        onFace={isPrivate && !picture ? () => getManager("personaldata").openImageScreen(uid) : undefined}
        onTap={open}
      />
    </div>
  );
});

const Room = ({ rid, prefix }: { rid: number; prefix: string }) => (
  <div className={css.room}>
    <RoomPill text={prefix || R.string("chat")} onTap={() => getManager("room").openChatRoomScreenShow(rid)} />
  </div>
);
