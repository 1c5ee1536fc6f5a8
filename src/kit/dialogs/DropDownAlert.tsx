import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { R } from "../../base/R";
import { overlays } from "../../toolkit/overlays";
import { stack } from "../../toolkit/stack";
import { Avatar } from "../people/Avatar";
import { Picture } from "../pictures/Picture";
import { acquireChatNoticeSlot } from "./acquireChatNoticeSlot";
import css from "./DropDownAlert.module.css";
import { type AlertFacts, DropDownAlertModel } from "./DropDownAlertModel";
import { findVisiblePage, findVisiblePart, placeNotice, watchPanelSize } from "./freePlace";

let isTaken = false;
let shown: DropDownAlertModel | undefined;
eventCenter.addPermanentListener("event.logout", () => shown?.leave()); // the alert was for this account, not for the next one

/** A notice over the page's title. Dropped while another one is shown or the app is in the background. */
export const DropDownAlert = {
  async show(
    style: AlertFacts["style"],
    title: string,
    message: string,
    options: Pick<AlertFacts, "onClick" | "second" | "icon"> = {},
  ) {
    if (isTaken || !Util.isAppActive) return;
    isTaken = true;
    const { top } = stack;
    const letNext = findVisiblePart(findVisiblePage(), "chat") && (await acquireChatNoticeSlot());
    const end = () => {
      isTaken = false;
      shown = undefined;
      letNext?.();
    };
    if (top !== stack.top) return end(); // dropped, as the user has opened another page meanwhile
    shown = new DropDownAlertModel({ style, title, message, ...options }, () => {
      end();
      close();
    });
    const close = overlays.show("notice", <AlertView alert={shown} />);
  },
};

const AlertView = observer(function AlertView({ alert }: { alert: DropDownAlertModel }) {
  const { style, title, message, icon, onClick } = alert.facts;
  const box = useRef<HTMLButtonElement>(null);
  const { top } = stack;
  const content = top?.content;
  useLayoutEffect(() => {
    const life = new AbortController();
    watchPanelSize(() => box.current && placeNotice(box.current), life.signal);
    return () => life.abort();
  }, [top, content]);
  return (
    <div role="alert">
      <button
        ref={box}
        type="button"
        className={css.alert}
        data-leaving={alert.leaving || undefined}
        data-held={alert.pushed > 0}
        onClick={alert.tap}
        onPointerDown={({ currentTarget, pointerId, clientY }) => {
          currentTarget.setPointerCapture(pointerId);
          alert.hold(clientY);
        }}
        onPointerMove={({ clientY, currentTarget }) => {
          alert.push(clientY);
          currentTarget.style.translate = `0 ${-alert.pushed}px`;
        }}
        onLostPointerCapture={({ currentTarget }) => {
          alert.release(currentTarget.clientHeight);
          currentTarget.style.translate = "";
        }}
      >
        {icon !== undefined ? (
          <Avatar icon={icon} size={32} />
        ) : (
          <span className={css.disc} data-style={style}>
            <Picture src={R.imagePath(`dropdown_${style === "notice" ? "success" : style}.png`)} width={20} />
          </span>
        )}
        <span className={css.lines}>
          {title && <strong>{title}</strong>}
          <span>{message}</span>
        </span>
        {onClick && (
          <span className={css.go}>
            <Picture src={R.imagePath("dropdown_go.svg")} width={18} color="same" />
          </span>
        )}
      </button>
    </div>
  );
});
