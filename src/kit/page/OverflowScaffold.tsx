import { type ReactNode, useRef } from "react";
import { platform } from "../../base/phone/platform";
import { bottomBarRef } from "../../toolkit/bottomBar";
import css from "./OverflowScaffold.module.css";

interface Props {
  appBar?: ReactNode;
  bottomNavigationBar?: ReactNode;
  /** It leads to other pages: who goes by keys or by ear meets it before the content. */
  barFirst?: boolean;
  /** iOS: what a tap on the phone's clock does where the page has nothing of its own to scroll. */
  onTapStatusBar?: () => void;
  /** The page's content. It scrolls when it is higher than its place. */
  children: ReactNode;
}

/** The list in the middle of the screen, if it has left its top. */
function scrolledIn(body: HTMLElement) {
  const { x, y, width, height } = body.getBoundingClientRect();
  let at = document.elementFromPoint(x + width / 2, y + height / 2);
  while (at && body.contains(at) && at.scrollTop <= 0) at = at.parentElement;
  return at && body.contains(at) ? at : undefined;
}

/** The frame of a full page. What stands in it needs to mind neither the phone's edges nor the keyboard. */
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
