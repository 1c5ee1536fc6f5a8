import type { ReactNode } from "react";
import { Avatar } from "../../../kit/people/Avatar";
import css from "./PersonCard.module.css";

interface Props {
  icon: string;
  name: string;
  /** Shown at the right of the name. */
  end?: ReactNode;
  /** Shown below a dividing line. */
  children?: ReactNode;
}

/** The other side of an order. */
export const PersonCard = ({ icon, name, end, children }: Props) => (
  <section className={css.card}>
    <header>
      <span className={css.face}>
        <Avatar icon={icon} size={56} />
      </span>
      <b>{name}</b>
      {end}
    </header>
    {children && <div className={css.below}>{children}</div>}
  </section>
);
