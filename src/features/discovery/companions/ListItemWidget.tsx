/*
 * Draws a companion's row, with separate buttons for the row, the portrait and the room that the
 * companion is in. A tap on the row or the portrait first goes through `note`, which records the
 * uid, and then opens the target. `ListScreen` works out from `rowHeight` which rows are visible,
 * so the height given here and the one in the style of the card must agree.
 */
import { observer } from "mobx-react-lite";
import { useId } from "react";
import { getManager } from "../../../base/managers";
import { platform } from "../../../base/phone/platform";
import { Util } from "../../../base/phone/Util";
import { DataReporter } from "../../../base/reports/DataReporter";
import { SaveSeeUid } from "../../../base/reports/SaveSeeUid";
import { NumText } from "../../../kit/marks/NumText";
import { Avatar } from "../../../kit/people/Avatar";
import { Picture } from "../../../kit/pictures/Picture";
import { userRelations } from "../../../link/userRelations";
import { pointsToPx } from "../../../toolkit/pointsToPx";
import { openRoomOrProfile } from "../openRoomOrProfile";
import { R } from "../R";
import { type Companion, reportRoomEntry } from "./companionsApi";
import css from "./ListItemWidget.module.css";

/** The height of a row, in points: its texts, which grow with the user's text size, and the space around them. */
const [texts, around] = [72, 34];
/**
 * Counterpart of the card's CSS height, which is 72 / 16 = 4.5rem plus 34px. With a root text size
 * of 16px that is 72 + 34 = 106px, and with 20px it is 90 + 34 = 124px. Change both together.
 */
export const rowHeight = () => pointsToPx(texts) + around;

function note({ uid }: Companion) {
  DataReporter.click(uid);
  SaveSeeUid.add(uid);
}

/**
 * Passes the room as well, and reports a room entry only if there is one, that is, if `inRoom` is
 * above 0.
 */
function open(who: Companion) {
  note(who);
  openRoomOrProfile(who.uid, who.inRoom, who);
  if (who.inRoom > 0) reportRoomEntry(who.inRoom);
}

function openPage(who: Companion) {
  note(who);
  getManager("personaldata").openImageScreen(who.uid);
}

/** A companion with his price. */
export const ListItemWidget = observer(function ListItemWidget({ who }: { who: Companion }) {
  // Prefix of the ids that `aria-describedby` refers to, so that rows don't share ids. It must
  // stay above the early return, because React needs the same hooks in every render.
  const facts = useId();
  if (userRelations.hasBlocked(who.uid)) return null;
  const { name, icon, isOnline, lastSeen, city, sign, inRoom, level, audioUrl, duration } = who;
  const presence = isOnline ? R.string("current_user") : lastSeen;
  return (
    <article className={css.card} style={{ height: `calc(${texts / 16}rem + ${around}px)` }}>
      <button
        type="button"
        data-whole="row"
        aria-label={name}
        aria-describedby={`${facts}presence ${facts}offer`}
        onClick={() => open(who)}
      />
      <div className={css.face}>
        <button type="button" aria-label={R.string("person_page", name)} onClick={() => openPage(who)}>
          <Avatar icon={icon} size={72} />
        </button>
        {inRoom > 0 && (
          <button
            type="button"
            className={css.living}
            aria-label={R.string("room_of", name)}
            onClick={() => getManager("room").openChatRoomScreenShow(inRoom)}
          >
            <Picture src={R.imagePath("living_small.gif")} width={14} height={11} />
          </button>
        )}
      </div>
      <div className={css.facts}>
        <h3>
          <b>{name}</b>
          <small id={`${facts}presence`} data-online={isOnline}>
            {[presence, city].filter(Boolean).join("  ")}
          </small>
        </h3>
        <p>{sign || " "}</p>
        <div id={`${facts}offer`} className={css.offer}>
          <Price who={who} />
          {level && <em>{level}</em>}
          {audioUrl && <span className={css.voice}>{getManager("main").getSoundButton({ audioUrl, duration })}</span>}
        </div>
      </div>
    </article>
  );
});

/**
 * `price` counts hundredths, and the fraction is cut off, not rounded: 1999 shows as 19. The
 * currency sign stands before the number, except on iOS, where the word for coins follows it.
 * Nothing is drawn without a skill or for one that `Util.unverifiedSkill` picks out.
 */
function Price({ who: { skill, cid, price, unit } }: { who: Companion }) {
  if (!skill || Util.unverifiedSkill(cid)) return null;
  return (
    <span className={css.price}>
      {platform !== "ios" && <i>￥</i>}
      <NumText>{Math.trunc(price / 100)}</NumText>
      {platform === "ios" && R.string("coin")}
      {unit && `/${unit}`}
    </span>
  );
}
