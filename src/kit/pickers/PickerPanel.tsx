import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../../base/R";
import { useAsyncAction } from "../loading/useAsyncAction";
import css from "./PickerPanel.module.css";

interface Props {
  /** Titles of the columns. */
  titles: string[];
  onCancel(): void;
  /** The sheet stays open until a returned promise is done, or if it fails. */
  onConfirm(): unknown;
  children: ReactNode;
}

/** The frame of a sheet with a `Wheel`. */
export const PickerPanel = observer(function PickerPanel({ titles, onCancel, onConfirm, children }: Props) {
  const { run, busy } = useAsyncAction();
  return (
    <section className={css.panel}>
      <div className={css.buttons}>
        <button type="button" onClick={onCancel}>
          {R.string("cancel")}
        </button>
        <button type="button" disabled={busy} onClick={() => run(onConfirm)}>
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
});
