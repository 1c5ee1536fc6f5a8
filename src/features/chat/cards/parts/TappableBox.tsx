import type { HTMLAttributes, ReactNode } from "react";

interface Props extends HTMLAttributes<HTMLElement> {
  /** Nothing while there is nowhere to go. */
  onTap: (() => unknown) | false;
  children: ReactNode;
}

/** Leads somewhere, or only shows: a disabled button would swallow the long press that opens a message's menu. */
export const TappableBox = ({ onTap, children, ...rest }: Props) =>
  onTap ? (
    <button type="button" {...rest} onClick={onTap}>
      {children}
    </button>
  ) : (
    <div {...rest}>{children}</div>
  );
