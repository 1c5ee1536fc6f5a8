import type { ReactNode } from "react";
import { R } from "../../base/R";
import { Avatar } from "../Avatar";
import { BadgeNum } from "../BadgeNum";
import css from "./PersonRow.module.css";

export interface Person {
  uid: number;
  icon: string;
  name: string;
  online?: boolean;
}

interface Props {
  who: Person;
  /** Of the face, in points. */
  size?: number;
  /** How many of his lines wait to be read. */
  unread?: number;
  /** Behind the name: age, titles. */
  badges?: ReactNode;
  /** Below the name: a sign, an id, a time. */
  line?: ReactNode;
  /** At the end of the row: a button, a price. */
  end?: ReactNode;
  onTap?(): unknown;
}

/** Somebody in any list of people. */
export const PersonRow = ({ who: { icon, name, online }, size = 60, unread = 0, badges, line, end, onTap }: Props) => (
  <article className={css.row} style={{ minHeight: size + 22 }}>
    {onTap && <button type="button" className={css.whole} aria-label={name} onClick={() => onTap()} />}
    {online && <i className={css.online} role="img" aria-label={R.string("online")} />}
    <span className={css.face}>
      <Avatar icon={icon} size={size} />
      {unread > 0 && <BadgeNum count={unread} />}
    </span>
    <span className={css.facts}>
      <span className={css.name}>
        <b>{name}</b>
        {badges}
      </span>
      {line && <span className={css.line}>{line}</span>}
    </span>
    {end && <span className={css.end}>{end}</span>}
  </article>
);
