import { observer } from "mobx-react-lite";
import { getManager } from "../../base/managers";
import { uidToString } from "../../base/words/figures";
import { Button } from "../../kit/controls/Button";
import { FollowButton } from "../../kit/people/FollowButton";
import { IdLine } from "../../kit/people/IdLine";
import { PersonRow } from "../../kit/people/PersonRow";
import { RoomPill } from "../../kit/people/RoomPill";
import { userRelations } from "../../link/userRelations";
import { R } from "./R";
import css from "./SearchResultItem.module.css";
import type { Community, SearchResult } from "./searchApi";

const Hot = () => <em className={css.hot}>{R.string("search_hot")}</em>;

/** A person. If the user follows him, he can join him in his room. */
export const UserRow = observer(function UserRow({ who, rooms }: { who: SearchResult; rooms: ReadonlyMap<number, number> }) {
  if (userRelations.hasBlocked(who.uid)) return null;
  const room = userRelations.isFollowed(who.uid) ? (rooms.get(who.uid) ?? 0) : 0;
  const enter = () => getManager("room").openChatRoomScreenShow(room);
  return (
    <PersonRow
      who={who}
      badges={who.isHot && <Hot />}
      line={<IdLine id={uidToString(who.uid)} />}
      end={room > 0 ? <RoomPill isLarge text={R.string("search_bad_room")} onTap={enter} /> : <FollowButton uid={who.uid} />}
      onTap={() => getManager("personaldata").openImageScreen(who.uid)}
    />
  );
});

const states = new Map([
  ["verify", "search_verify"],
  ["reject", "search_reject"],
  ["normal", "search_joined"],
  ["black", "search_blacklist"],
] as const);

interface CommunityProps {
  of: Community;
  onTap(community: Community): unknown;
}

export function CommunityRow({ of: community, onTap }: CommunityProps) {
  const { uid, prefix, state, isHot } = community;
  const known = states.get(state as never);
  const open = () => onTap(community);
  return (
    <PersonRow
      who={community}
      badges={isHot && <Hot />}
      line={<IdLine id={prefix || uid} />}
      end={
        known ? (
          <span className={css.state}>{R.string(known)}</span>
        ) : (
          state && (
            <Button kind="tint" size="small" onTap={open}>
              {R.string("search_join")}
            </Button>
          )
        )
      }
      onTap={open}
    />
  );
}
