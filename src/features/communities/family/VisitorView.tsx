/*
 * Shows a family to somebody who is not a member: a strip of faces with the member count, and the
 * family's room if it has one. All data comes from the Family passed in, and nothing here is
 * loaded or stored. Taps on a face or the room go to the managers, while the arrow beside the
 * strip calls back to the page for the full list.
 */
import { getManager } from "../../../base/managers";
import { trustedImageUrl } from "../../../base/media/imageUrl";
import { getRoundOnline } from "../../../base/words/getRoundOnline";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { CachedNetworkImage } from "../../../kit/pictures/CachedNetworkImage";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import type { Family } from "./familyApi";
import css from "./VisitorView.module.css";

const showPerson = (uid: number) => getManager("personaldata").openImageScreen(uid);

/** A family's members and its room, as visitors see them. */
export const VisitorView = ({ family, onMembers }: { family: Family; onMembers(): void }) => {
  // The strip may hold fewer faces than total, which the service counts by itself, so the title
  // uses total and not members.length. With 12 of 50 places taken it reads "12/50". If no faces
  // were sent, the whole section is left out, and with it the way to the full list. A face has no
  // visible text, so its button is labelled with the name, or with the uid when the name is empty.
  const { members, total, maxTotal, room } = family;
  return (
    <>
      {members.length > 0 && (
        <section>
          <h3 className={css.title}>
            {R.string("fleet_member")}
            <NumText>{`${total}/${maxTotal}`}</NumText>
          </h3>
          <div className={css.strip}>
            <ul>
              {members.map(({ uid, name, icon }) => (
                <li key={uid}>
                  <button type="button" aria-label={name || `${uid}`} onClick={() => showPerson(uid)}>
                    <Avatar icon={icon} size={52} />
                  </button>
                </li>
              ))}
            </ul>
            <button type="button" className={css.more} aria-label={R.string("member_list")} onClick={onMembers}>
              <Picture src={R.imagePath("go.svg")} width={18} />
            </button>
          </div>
        </section>
      )}
      {room && <Room room={room} />}
    </>
  );
};

/**
 * NonNullable removes the undefined that stands for a family without a room, so the caller has to
 * check first.
 */
function Room({ room }: { room: NonNullable<Family["room"]> }) {
  // In a room of type "order" the line tells whether it is taken: a boss above 0 means busy. Every
  // other type, an undefined one included, shows the head count that getRoundOnline makes of
  // online, real and the type.
  const { rid, name, icon, types, boss, online, real } = room;
  return (
    <section>
      <h3 className={css.title}>{R.string("fleet_room")}</h3>
      <button type="button" className={css.room} onClick={() => getManager("room").openChatRoomScreenShow(rid)}>
        <span className={css.picture}>
          <CachedNetworkImage imageUrl={trustedImageUrl(icon, "!head150")} width={56} />
          <i>
            <Picture src={R.imagePath("living.svg")} width={14} height={12} />
          </i>
        </span>
        <span className={css.facts}>
          <b>{name}</b>
          <small>
            {types === "order" ? (
              R.string(boss > 0 ? "busy" : "order_sheet")
            ) : (
              <>
                <Picture src={R.imagePath("room_hot_small.png")} width={14} />
                <NumText>{getRoundOnline(online, real, types)}</NumText>
              </>
            )}
            <Picture src={R.imagePath("room_little.png")} width={14} />
            {R.string("room")}
          </small>
        </span>
      </button>
    </section>
  );
}
