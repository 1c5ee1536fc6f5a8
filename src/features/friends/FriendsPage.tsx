import { appNavigatorObserver } from "../../base/appNavigatorObserver";
import { getManager } from "../../base/managers";
import { GroupIconCircle } from "../../kit/GroupIconCircle";
import { PagedList } from "../../kit/PagedList";
import { PagedView } from "../../kit/PagedView";
import { PersonRow } from "../../kit/people/PersonRow";
import { RoomPill } from "../../kit/people/RoomPill";
import css from "./FriendsPage.module.css";
import { type Friend, type FriendsType, loadFriends } from "./friendsApi";
import { R } from "./R";

/** Ids from here on belong to families, which have pictures of their own. */
const firstFamily = 900_000;

/** One of the chat tab's lists. They differ in what a row opens. */
export function friendsPage(type: FriendsType) {
  const draw = (friend: Friend) => <Row friend={friend} inGroups={type === "group"} />;
  return {
    open: (life: AbortSignal) =>
      new PagedList<Friend>(
        life,
        (page, signal) => loadFriends(type, page, signal),
        ({ uid }) => uid,
      ),
    View: ({ model }: { model: PagedList<Friend> }) => <PagedView of={model} draw={draw} empty={R.string(`no_${type}`)} />,
  };
}

function Row({ friend, inGroups }: { friend: Friend; inGroups: boolean }) {
  const { uid, name, mark, isOnline, isNew, tag, sign, room, roomKind, members } = friend;
  const chat = { type: inGroups ? "group" : "private", targetId: uid, title: name } as const;
  const isGroup = inGroups && uid < firstFamily && members.length > 0;
  const enter = () => {
    getManager("room").openChatRoomScreenShow(room);
    appNavigatorObserver.trackRoomOrigin("Message", { vid: room });
  };
  return (
    <PersonRow
      who={{ ...friend, name: mark || name, online: isOnline }}
      unread={isNew ? 1 : 0}
      face={isGroup && <GroupIconCircle icons={members} />}
      line={
        <>
          {inGroups && uid}
          {tag && <em className={css.tag}>{tag}</em>}
          {sign && <span className={css.sign}>{sign}</span>}
        </>
      }
      end={
        room > 0 && (
          <div className={css.room}>
            <RoomPill text={roomKind} onTap={enter} />
          </div>
        )
      }
      onFace={inGroups ? undefined : () => getManager("personaldata").openImageScreen(uid)}
      onTap={() => getManager("chat").openUserChatScreen(chat)}
    />
  );
}
