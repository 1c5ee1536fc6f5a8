import type { ReactNode } from "react";
import { R } from "../../base/R";
import css from "./PickerPanel.module.css";

interface Props {
  /** Above the columns. */
  titles: string[];
  onCancel(): void;
  onConfirm(): void;
  children: ReactNode;
}

/** The frame of a sheet with a wheel. */
export const PickerPanel = ({ titles, onCancel, onConfirm, children }: Props) => (
  <section className={css.panel}>
    <div className={css.buttons}>
      <button type="button" onClick={onCancel}>
        {R.string("cancel")}
      </button>
      <button type="button" onClick={onConfirm}>
        {R.string("confirm")}
      </button>
    </div>
    <div className={css.content}>
      <div className={css.titles} aria-hidden="true">
        {titles.map((title) => (
          <span key={title}>{title}</span>
        ))}
      </div>
      {children}
    </div>
  </section>
);
