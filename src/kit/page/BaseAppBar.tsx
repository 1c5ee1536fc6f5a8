import type { ReactNode } from "react";
import { R } from "../../base/R";
import { stack } from "../../toolkit/stack";
import { Picture } from "../pictures/Picture";
import css from "./BaseAppBar.module.css";

interface Props {
  title?: ReactNode;
  /** One word at the right, which `onPressed` answers. For more there are `actions`. */
  actionTitle?: string;
  onPressed?: (() => unknown) | undefined;
  actions?: ReactNode;
  /** In place of the arrow back. */
  leading?: ReactNode;
  showBack?: boolean;
  /** Tabs and the like, under the bar. */
  bottom?: ReactNode;
  /** `header` is the violet of the main tabs; `clear` lets a picture behind it shine through. Both carry white text. */
  ground?: "page" | "header" | "clear";
  /** 44 in place of 56 points high. */
  slim?: boolean;
}

/** The title bar of a page. It keeps clear of the phone's clock. */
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

/** Who taps it sees its page, so the page is the topmost. */
export const BackButton = () => (
  <button type="button" className={css.back} aria-label={R.string("base_go_back")} onClick={() => stack.back()}>
    <Picture src={R.imagePath("back.svg")} />
  </button>
);
