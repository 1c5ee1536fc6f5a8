import { observer } from "mobx-react-lite";
import type { CSSProperties, ReactNode } from "react";
import { R } from "../../../base/R";
import { Picture } from "../../../kit/pictures/Picture";
import { viewport } from "../../../toolkit/PhoneFrame";
import css from "./OrderDialog.module.css";

interface Props {
  title: string;
  onClose(): void;
  /** A picture that half rises above the upper edge. */
  face?: ReactNode;
  /** Shown at the left of the title. */
  start?: ReactNode;
  /** Stays visible while the rest scrolls. */
  foot?: ReactNode;
  children: ReactNode;
}

/** The frame of all dialogs about an order. */
export const OrderDialog = observer(({ title, onClose, face, start, foot, children }: Props) => (
  <section className={css.dialog} data-face={!!face} style={{ "--frame": `${viewport.height}px` } as CSSProperties}>
    {face && <div className={css.face}>{face}</div>}
    <header>
      {start}
      <h1>{title}</h1>
      <button type="button" aria-label={R.string("base_close")} onClick={onClose}>
        <Picture src={R.imagePath("close.svg")} color="text-2" />
      </button>
    </header>
    <div className={css.body}>{children}</div>
    {foot && <footer>{foot}</footer>}
  </section>
));
