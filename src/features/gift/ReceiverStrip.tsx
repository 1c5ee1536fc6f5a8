/*
 * Draws the people who can get the gift as a row of toggle buttons, with a check mark on the
 * chosen ones. It keeps no state: a tap changes `Receivers`, and the observer draws the row again.
 */
import { observer } from "mobx-react-lite";
import { Avatar } from "../../kit/people/Avatar";
import { Picture } from "../../kit/pictures/Picture";
import css from "./GiftPage.module.css";
import { R } from "./R";
import type { Receivers } from "./Receivers";

/**
 * Someone who stands up leaves the row, but `Receivers` keeps his entry, so he returns with the
 * same choice if he sits down again.
 */
export const ReceiverStrip = observer(function ReceiverStrip({ receivers }: { receivers: Receivers }) {
  return (
    <ul className={css.people}>
      {receivers.people.map(({ uid, name, icon }) => (
        <li key={uid}>
          <button type="button" data-small aria-pressed={receivers.isChosen(uid)} onClick={() => receivers.toggle(uid)}>
            <Avatar icon={icon} size={32} alt={name} />
            {receivers.isChosen(uid) && (
              <span className={css.check}>
                <Picture src={R.imagePath("check.svg")} width={10} />
              </span>
            )}
          </button>
        </li>
      ))}
    </ul>
  );
});
