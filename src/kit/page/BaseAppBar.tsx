import type { ReactNode } from "react";
import { R } from "../../base/R";
import { stack } from "../../toolkit/stack";
import { Picture } from "../pictures/Picture";
import css from "./BaseAppBar.module.css";

interface Props {
  title?: ReactNode;
  /** Text of one button at the right, for `onPressed`. For more buttons use `actions`. */
  actionTitle?: string;
  onPressed?: (() => unknown) | undefined;
  actions?: ReactNode;
  /** Replaces the back arrow. */
  leading?: ReactNode;
  showBack?: boolean;
  /** Shown below the bar, such as tabs. */
  bottom?: ReactNode;
  /** `header`: violet, as on the main tabs. `clear`: transparent, over a picture. Both have white text. */
  ground?: "page" | "header" | "clear";
  /** 44 points high in place of 56. */
  slim?: boolean;
}

/** The title bar of a page. It leaves room for the phone's status bar. */
export function BaseAppBar(props: Props) {
  const { title, actionTitle, onPressed, actions, leading, showBack = true, bottom, ground = "page", slim } = props;
  return (
    <header className={css.bar} data-ground={ground} data-slim={slim}>
      <div className={css.row} data-bar>
        <div className={css.side}>{leading ?? (showBack && <BackButton />)}</div>
        <h1 className={css.title}>{title}</h1>
        <div className={css.side}>
          {actions}
          {actionTitle && (
            <button type="button" className={css.action} disabled={!onPressed} onClick={() => onPressed?.()}>
              {actionTitle}
            </button>
          )}
        </div>
      </div>
      {bottom}
    </header>
  );
}

/** Closes the topmost page, which is the one with this button: covered pages take no taps. */
export const BackButton = () => (
  <button type="button" className={css.back} aria-label={R.string("base_go_back")} onClick={() => stack.back()}>
    <Picture src={R.imagePath("back.svg")} />
  </button>
);
