import type { ReactNode } from "react";

interface Props {
  className?: string | undefined;
  /** Nothing while there is nowhere to go. */
  onTap: (() => unknown) | false;
  children: ReactNode;
}

/** Leads somewhere, or only shows: a disabled button would swallow the long press that opens a message's menu. */
export const Tap = ({ className, onTap, children }: Props) =>
  onTap ? (
    <button type="button" className={className} onClick={onTap}>
      {children}
    </button>
  ) : (
    <div className={className}>{children}</div>
  );
