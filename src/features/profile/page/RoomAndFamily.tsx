/*
 * Lists the room and the family of a person under one shared title. The outer component checks
 * both ids, so the title disappears when neither is above 0, and each row appears on its own
 * condition. Entering a room is left to the `openRoom` callback, while a family row picks its own
 * destination.
 */
import { getManager } from "../../../base/managers";
import { getRoundOnline } from "../../../base/words/getRoundOnline";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { RoomPill } from "../../../kit/people/RoomPill";
import { Picture } from "../../../kit/pictures/Picture";
import type { Profile } from "../profileApi";
import { R } from "../R";
import { ProfileSection } from "./ProfileSection";
import css from "./rows.module.css";

interface Props {
  profile: Profile;
  /**
   * Receives the id of the room that was tapped. It is handed over as a bare function, so it must
   * already be bound.
   */
  openRoom(rid: number): unknown;
}

/** The room and the family in which the person can be found. */
export const RoomAndFamily = ({ profile: { room, family }, openRoom }: Props) =>
  (room.rid > 0 || family.gid > 0) && (
    <ProfileSection title={R.string("joined_groups")}>
      {room.rid > 0 && <Room room={room} onTap={() => openRoom(room.rid)} />}
      {family.gid > 0 && <Family family={family} />}
    </ProfileSection>
  );

/**
 * Expects a room whose `rid` is above 0; the caller has checked it. The empty button carries the
 * row's tap and takes its accessible name from the room, and the pill repeats the same action.
 */
function Room({ room, onTap }: { room: Profile["room"]; onTap(): unknown }) {
  const { name, icon, prefix, tag, types, boss, online, real } = room;
  // Kept apart because it decides both the wording and the style. An "order" room with `boss` 5 is
  // busy and emphasized, one with `boss` 0 shows "order" as plain text, and a room of another type
  // shows its online figure whatever `boss` is.
  const isServed = types === "order" && boss > 0;
  const state = types === "order" ? R.string(isServed ? "busy" : "order") : getRoundOnline(online, real, types);
  return (
    <div className={css.row}>
      <button type="button" data-whole aria-label={name} onClick={onTap} />
      <span className={css.cover}>
        <Avatar icon={icon} size={60} />
        {prefix && <em>{prefix}</em>}
      </span>
      <div className={css.facts}>
        <div>
          <b>{name}</b>
          <RoomPill text={tag} onTap={onTap} />
        </div>
        <small>
          <Picture src={R.imagePath("room_hot_small.png")} width={13} />
          {isServed ? <em className={css.busy}>{state}</em> : <NumText>{state}</NumText>}
          <Picture src={R.imagePath("room_little.png")} width={13} />
          {R.string("room")}
        </small>
      </div>
    </div>
  );
}

/** Opens the family's chat for members, and its page for others. */
function Family({ family: { gid, isMember, icon, name, total } }: { family: Profile["family"] }) {
  // `gid` serves as the chat's target for members and as the group id for others, who get the page
  // in its "browse" display.
  const open = () =>
    isMember
      ? getManager("chat").openUserChatScreen({ type: "group", targetId: gid, title: name })
      : getManager("fleet").openFleetSettingScreen({ groupId: gid, display: "browse" });
  return (
    <div className={css.row}>
      <button type="button" data-whole aria-label={name} onClick={open} />
      <Avatar icon={icon} size={60} />
      <div className={css.facts}>
        <b>{name}</b>
        <small>
          <NumText>{total + R.string("people_unit")}</NumText>
          <Picture src={R.imagePath("room_little.png")} width={13} />
          {R.string("family")}
        </small>
      </div>
    </div>
  );
}
