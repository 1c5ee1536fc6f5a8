import { observer } from "mobx-react-lite";
import { getManager } from "../../base/managers";
import { System } from "../../base/phone/System";
import { appNavigatorObserver } from "../../base/reports/appNavigatorObserver";
import { PagedList } from "../../kit/lists/PagedList";
import { PagedView } from "../../kit/lists/PagedView";
import { GroupIconCircle } from "../../kit/people/GroupIconCircle";
import { PersonRow } from "../../kit/people/PersonRow";
import { RoomPill } from "../../kit/people/RoomPill";
import { userStates } from "../../link/States";
import { userRelations } from "../../link/userRelations";
import css from "./FriendsPage.module.css";
import { createFriendPageLoader, type Friend, type FriendsType } from "./friendsApi";
import { NoGroups } from "./NoGroups";
import { R } from "./R";

/** Creates one of the chat tab's lists. They differ in what a row opens. */
export function createFriendsPage(type: FriendsType) {
  const draw = (friend: Friend) => (type === "group" ? <Row friend={friend} inGroups /> : <Known friend={friend} type={type} />);
  return {
    open: (life: AbortSignal) => new PagedList<Friend>(life, createFriendPageLoader(type), ({ uid }) => uid),
    View: observer(function FriendsPage({ model }: { model: PagedList<Friend> }) {
      const empty = type === "group" ? <NoGroups onMade={model.reload} /> : R.string(`no_${type}`);
      return <PagedView of={model} draw={draw} empty={empty} />;
    }),
  };
}

/** The row of a person. Disappears when the user blocks or unfollows him, and returns if the service refuses that. */
const Known = observer(function Known({ friend, type }: { friend: Friend; type: FriendsType }) {
  const { uid } = friend;
  if (userRelations.hasBlocked(uid) || (type !== "fans" && userRelations.isFollowed(uid) === false)) return null;
  const { online = friend.isOnline, room = friend.room, prefix = friend.roomKind } = userStates.of(uid) ?? {};
  return <Row friend={{ ...friend, mark: userRelations.markOf(uid) ?? "", isOnline: online, room, roomKind: prefix }} />;
});

function Row({ friend, inGroups = false }: { friend: Friend; inGroups?: boolean }) {
  const { uid, name, mark, isOnline, isNew, tag, sign, room, roomKind, members } = friend;
  const chat = { type: inGroups ? "group" : "private", targetId: uid, title: name } as const;
  const isGroup = inGroups && !System.isFamily(uid) && members.length > 0;
  const enter = () => {
    getManager("room").openChatRoomScreenShow(room);
    appNavigatorObserver.trackRoomOrigin("Message", { vid: room });
  };
  return (
    <PersonRow
      who={{ ...friend, name: mark || name, online: isOnline }}
      unread={isNew && !isGroup ? 1 : 0}
      face={
        isGroup && (
          <>
            <GroupIconCircle icons={members} />
            {isNew && <i className={css.new} role="img" aria-label={R.string("new_group")} />}
          </>
        )
      }
      badges={
        room > 0 && (
          <div className={css.room}>
            <RoomPill text={roomKind} onTap={enter} />
          </div>
        )
      }
      line={
        <>
          {inGroups && uid}
          {tag && <em className={css.tag}>{tag}</em>}
          {sign && <span className={css.sign}>{sign}</span>}
        </>
      }
      onFace={inGroups ? undefined : () => getManager("personaldata").openImageScreen(uid)}
      onTap={() => getManager("chat").openUserChatScreen(chat)}
    />
  );
}
