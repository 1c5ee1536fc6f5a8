import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../../base/R";
import { useAsyncAction } from "../loading/useAsyncAction";
import css from "./PickerPanel.module.css";

interface Props {
  /** Above the columns. */
  titles: string[];
  onCancel(): void;
  /** What takes its time, or fails, leaves the sheet open. */
  onConfirm(): unknown;
  children: ReactNode;
}

/** The frame of a sheet with a wheel. */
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
