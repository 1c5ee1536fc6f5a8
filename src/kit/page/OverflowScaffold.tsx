import { type ReactNode, useRef } from "react";
import { platform } from "../../base/phone/platform";
import { bottomBarRef } from "../../toolkit/bottomBar";
import css from "./OverflowScaffold.module.css";

interface Props {
  appBar?: ReactNode;
  bottomNavigationBar?: ReactNode;
  /** Puts the bar before the content for keys and screen readers, as it leads to other pages. */
  barFirst?: boolean;
  /** iOS: called for a tap on the status bar if nothing on the page can scroll to its top. */
  onTapStatusBar?: () => void;
  /** The content of the page. It scrolls if it is too high. */
  children: ReactNode;
}

/** Finds the list in the middle of the screen. Undefined if it is at its top. */
function scrolledIn(body: HTMLElement) {
  const { x, y, width, height } = body.getBoundingClientRect();
  let at = document.elementFromPoint(x + width / 2, y + height / 2);
  while (at && body.contains(at) && at.scrollTop <= 0) at = at.parentElement;
  return at && body.contains(at) ? at : undefined;
}

/** The frame of a full page. It takes care of the phone's edges and the keyboard. */
export function OverflowScaffold({ appBar, bottomNavigationBar, barFirst, onTapStatusBar, children }: Props) {
  const body = useRef<HTMLElement>(null);
  const toTop = () => {
    const list = body.current && scrolledIn(body.current);
    if (list) list.scrollTo({ top: 0, behavior: "smooth" });
    else onTapStatusBar?.();
  };
  const foot = bottomNavigationBar && (
    <div ref={bottomBarRef} className={css.foot}>
      {bottomNavigationBar}
    </div>
  );
  return (
    <div className={css.page}>
      {appBar}
      {barFirst && foot}
      <main ref={body} className={css.body} data-under={!!appBar} data-over={!!bottomNavigationBar}>
        {children}
      </main>
      {!barFirst && foot}
      {platform === "ios" && <div className={css.status} onClick={toTop} aria-hidden="true" />}
    </div>
  );
}
