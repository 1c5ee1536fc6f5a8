import type { ReactNode } from "react";
import { R } from "../../base/R";
import { Picture } from "../pictures/Picture";
import css from "./LineSetting.module.css";

interface Props {
  title: string;
  message?: string | undefined;
  /** A control that replaces the message and the arrow. */
  render?: ReactNode;
  onTap?: (() => unknown) | undefined;
  borderBottom?: boolean;
}

/** A row of a settings page: a title at the left, its value at the right. */
export function LineSetting({ title, message, render, onTap, borderBottom = false }: Props) {
  const content = (
    <>
      <span>{title}</span>
      {render ?? <span className={css.message}>{message}</span>}
      {!render && <Picture src={R.imagePath("go.svg")} width={18} />}
    </>
  );
  // with a control the row itself is no button, because the control handles its own taps
  if (render) {
    return (
      // biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: keys and screen readers use the control
      <div
        className={css.line}
        data-border={borderBottom}
        onClick={({ target }) => (target as Element).closest("button") || onTap?.()}
      >
        {content}
      </div>
    );
  }
  return (
    <button type="button" className={css.line} data-border={borderBottom} disabled={!onTap} onClick={() => onTap?.()}>
      {content}
    </button>
  );
}
