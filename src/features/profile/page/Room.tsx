/*
 * Shows a room as a titled row with its picture, name, tag and a line about its state. Both the
 * button for the whole row and the pill call the same `onTap`, which the caller supplies.
 */
import { getRoundOnline } from "../../../base/figures";
import { Avatar } from "../../../kit/Avatar";
import { NumText } from "../../../kit/NumText";
import { Picture } from "../../../kit/Picture";
import { RoomPill } from "../../../kit/people/RoomPill";
import type { Profile } from "../profileApi";
import { R } from "../R";
import css from "./rows.module.css";
import { Section } from "./Section";

/** Where he can be found now. */
export function Room({ room, onTap }: { room: Profile["room"]; onTap(): unknown }) {
  // A `rid` of 0 means no room, and then even the section title is left out.
  const { rid, name, icon, tag, types, boss, online, real } = room;
  if (!rid) return null;
  // A room of type "order" shows "busy" with `boss` 2 and "order" with `boss` 0. The online
  // figures count only for other types.
  const state = types === "order" ? R.string(boss > 0 ? "busy" : "order") : getRoundOnline(online, real, types);
  return (
    <Section title={R.string("joined_groups")}>
      <div className={css.row}>
        <button type="button" className={css.whole} aria-label={name} onClick={onTap} />
        <Avatar icon={icon} size={60} />
        <div className={css.facts}>
          <div>
            <b>{name}</b>
            <RoomPill text={tag} onTap={onTap} />
          </div>
          <small>
            <Picture src={R.imagePath("room_hot_small.png")} width={13} />
            <NumText>{state}</NumText>
            <Picture src={R.imagePath("room_little.png")} width={13} />
            {R.string("room")}
          </small>
        </div>
      </div>
    </Section>
  );
}
