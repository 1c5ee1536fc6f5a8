import { type ReactNode, useId } from "react";
import { BadgeNum } from "../marks/BadgeNum";
import { Avatar } from "./Avatar";
import css from "./PersonRow.module.css";
import { R } from "./R";

export interface PersonSummary {
  uid: number;
  icon: string;
  name: string;
  online?: boolean;
}

interface Props {
  who: PersonSummary;
  /** Size of the avatar, in points. */
  size?: number;
  /** Number of unread messages from this person. */
  unread?: number;
  /** Replaces the avatar. */
  face?: ReactNode;
  /** Shown after the name, such as age and title. */
  badges?: ReactNode;
  /** Shown below the name: a signature, an id, a time. */
  line?: ReactNode;
  /** Shown at the end of the row: a button, a price. */
  end?: ReactNode;
  onTap?(): unknown;
  /** Whether the row is selected, if a tap selects it. */
  isChosen?: boolean | undefined;
  /** Called for a tap on the avatar. Without it, such a tap counts for the row. */
  onFace?: (() => unknown) | undefined;
}

/** A row of any list of people. */
export const PersonRow = ({
  who: { icon, name, online },
  size = 60,
  unread = 0,
  badges,
  face,
  line,
  end,
  onTap,
  isChosen,
  onFace,
}: Props) => {
  const id = useId();
  const facts = [online && `${id}online`, unread > 0 && `${id}unread`, line && `${id}line`].filter(Boolean).join(" ");
  return (
    <article className={css.row} style={{ minHeight: size + 22 }}>
      {onTap && (
        <button
          type="button"
          data-whole
          aria-label={name}
          aria-pressed={isChosen}
          aria-describedby={facts || undefined}
          onClick={() => onTap()}
        />
      )}
      {online && <i id={`${id}online`} className={css.online} role="img" aria-label={R.string("online")} />}
      <span className={css.face}>
        {face || <Avatar icon={icon} size={size} />}
        {onFace && <button type="button" data-whole aria-label={R.string("person_page", name)} onClick={() => onFace()} />}
        {unread > 0 && <BadgeNum id={`${id}unread`} count={unread} />}
      </span>
      <span className={css.facts}>
        <span className={css.name}>
          <b>{name}</b>
          {badges}
        </span>
        {line && (
          <span id={`${id}line`} className={css.line}>
            {line}
          </span>
        )}
      </span>
      {end && <span className={css.end}>{end}</span>}
    </article>
  );
};
