import type { ReactNode } from "react";
import css from "./Button.module.css";

interface Props {
  children: ReactNode;
  onTap(): unknown;
  /** `main` calls, `tint` does so in each row of a list, `plain` stands beside it, `line` is for cards and rows, `text` for the least of them. */
  kind?: "main" | "tint" | "plain" | "line" | "text";
  size?: "small" | "medium" | "large";
  /** Turns its ring and takes no further taps, as an `AsyncAction` tells. */
  busy?: boolean;
  disabled?: boolean;
  /** For one that stays chosen. */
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
