/*
 * Draws a row with picture, name and figures for each panel that `gameRecordsOf` makes of the raw
 * record, and nothing at all, not even the heading, if it makes none.
 */
import { NumText } from "../../../kit/marks/NumText";
import { Picture } from "../../../kit/pictures/Picture";
import { R } from "../R";
import { gameRecordsOf } from "./gameRecordsOf";
import { ProfileSection } from "./ProfileSection";
import css from "./rows.module.css";

/** The person's record in the games of rooms. */
export function Games({ record }: { record: Record<string, unknown> }) {
  // Names must differ between panels, and labels within one, since both serve as keys.
  const panels = gameRecordsOf(record);
  if (!panels.length) return null;
  return (
    <ProfileSection title={R.string("game_record")}>
      {panels.map(({ picture, name, figures }) => (
        <div key={name} className={css.row}>
          <Picture src={picture} width={60} />
          <div className={css.facts}>
            <b>{name}</b>
            <small>
              {figures.map(([label, value]) => (
                <span key={label} className={css.figure}>
                  {label} <NumText>{value}</NumText>
                </span>
              ))}
            </small>
          </div>
        </div>
      ))}
    </ProfileSection>
  );
}
