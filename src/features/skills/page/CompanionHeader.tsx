/*
 * Draws the companion's picture, name and a line of facts, with a button that opens his page and
 * another for his room if he is in one.
 */
import { getManager } from "../../../base/managers";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { Skill } from "../skillApi";
import css from "./CompanionHeader.module.css";

/** The companion with his status, his place and his room. */
export function CompanionHeader({ skill, openRoom }: { skill: Skill; openRoom(): void }) {
  const { uid, name, icon, isBusy, isOnline, lastSeen, city, position, rid } = skill;
  // Busy goes before online: with both flags set he is shown as busy, and `data-online` is false
  // too. The last seen text is left for when neither is set.
  const status = isBusy ? R.string("busing") : isOnline ? R.string("online") : lastSeen;
  // Empty parts are filtered out before joining, so a missing city leaves no double space.
  return (
    <section className={css.who}>
      <button
        type="button"
        data-whole
        aria-label={R.string("person_page", name)}
        onClick={() => getManager("personaldata").openImageScreen(uid)}
      />
      <Avatar icon={icon} size={56} />
      <div className={css.facts}>
        <b>{name}</b>
        <small data-online={isOnline && !isBusy}>{[status, city, position].filter(Boolean).join(" ")}</small>
      </div>
      {rid > 0 && (
        <button type="button" className={css.room} data-small onClick={openRoom}>
          <Picture src={R.imagePath("is_in_room.webp")} width={14} height={12} />
          {R.string("in_room")}
        </button>
      )}
    </section>
  );
}
