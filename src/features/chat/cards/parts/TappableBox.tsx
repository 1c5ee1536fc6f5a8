import type { HTMLAttributes, ReactNode } from "react";

interface Props extends HTMLAttributes<HTMLElement> {
  /** False if there is nothing to open. */
  onTap: (() => unknown) | false;
  children: ReactNode;
}

/** A button, or a plain box if there is nothing to open. A disabled button would swallow the long press for the menu. */
export const TappableBox = ({ onTap, children, ...rest }: Props) =>
  onTap ? (
    <button type="button" {...rest} onClick={onTap}>
      {children}
    </button>
  ) : (
    <div {...rest}>{children}</div>
  );
