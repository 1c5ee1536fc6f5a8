import type { ReactNode } from "react";
import { Avatar } from "../people/Avatar";
import css from "./SheetPanel.module.css";

interface Props {
  /** May hold a line break. */
  title: string;
  icon?: string | undefined;
  /** Text of the button under the panel. Without it there is no button. */
  submitLabel?: string | undefined;
  onSubmit(): void;
  /** The rows. They scroll if there are too many. */
  children: ReactNode;
}

/** A titled list at the bottom of the screen with a button under it, for a sheet with `ground: "none"`. */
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
