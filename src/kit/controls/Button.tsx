import type { ReactNode } from "react";
import css from "./Button.module.css";

interface Props {
  children: ReactNode;
  onTap(): unknown;
  /**
   * From strong to weak: `main`, `tint` (in each row of a list),
   * `plain` (beside a main one), `line` (on cards and in rows), `text`.
   */
  kind?: "main" | "tint" | "plain" | "line" | "text";
  size?: "small" | "medium" | "large";
  /** Shows a ring and takes no taps, usually while an `AsyncAction` runs. */
  busy?: boolean;
  disabled?: boolean;
  /** Whether a toggle button is on. Missing for other buttons. */
  pressed?: boolean;
}

export function Button({ children, onTap, kind = "main", size = "medium", busy, disabled, pressed }: Props) {
  return (
    <button
      type="button"
      className={css.button}
      data-kind={kind}
      data-size={size}
      data-small
      aria-busy={busy}
      aria-pressed={pressed}
      disabled={disabled}
      onClick={() => onTap()}
    >
      {children}
    </button>
  );
}
