import type { ReactNode } from "react";
import { Avatar } from "../people/Avatar";
import css from "./SheetPanel.module.css";

interface Props {
  /** May hold a line break. */
  title: string;
  icon?: string | undefined;
  /** The button under the panel. Without a text there is none. */
  submitLabel?: string | undefined;
  onSubmit(): void;
  /** The rows. They scroll when they are too many. */
  children: ReactNode;
}

/** A titled list that floats at the bottom of the screen, with one button under it. Its sheet has no ground. */
export const SheetPanel = ({ title, icon, submitLabel, onSubmit, children }: Props) => (
  <div className={css.sheet}>
    <section className={css.panel}>
      <h2 className={css.title}>
        {icon && <Avatar icon={icon} size={36} />}
        {title}
      </h2>
      <div className={css.rows}>{children}</div>
    </section>
    {submitLabel && (
      <button type="button" className={css.submit} onClick={onSubmit}>
        {submitLabel}
      </button>
    )}
  </div>
);
