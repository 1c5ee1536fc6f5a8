import { observer } from "mobx-react-lite";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/System";
import { R } from "../../base/R";
import { layers } from "../../toolkit/layers";
import { Picture } from "../pictures/Picture";
import css from "./DropDownAlert.module.css";
import { type AlertFacts, DropDownAlertModel } from "./DropDownAlertModel";

let shown: DropDownAlertModel | undefined;
eventCenter.addListener("event.logout", () => shown?.leave()); // it told its user, not the next one

/** A banner that slides down over everything. While one is up there is no other, and none comes while nobody looks. */
export const DropDownAlert = {
  show(style: AlertFacts["style"], title: string, message: string, options: Pick<AlertFacts, "onClick" | "second"> = {}) {
    if (shown || !Util.isAppActive) return;
    const alert = new DropDownAlertModel({ style, title, message, ...options }, () => {
      shown = undefined;
      close();
    });
    shown = alert;
    const close = layers.show("notice", <AlertView alert={alert} />);
  },
};

const AlertView = observer(function AlertView({ alert }: { alert: DropDownAlertModel }) {
  const { style, title, message } = alert.facts;
  return (
    <button
      type="button"
      className={css.alert}
      data-style={style}
      data-leaving={alert.leaving}
      data-held={alert.pushed > 0}
      style={{ translate: `0 ${-alert.pushed}px` }}
      onClick={alert.tap}
      onPointerDown={({ currentTarget, pointerId, clientY }) => {
        currentTarget.setPointerCapture(pointerId);
        alert.hold(clientY);
      }}
      onPointerMove={({ clientY }) => alert.push(clientY)}
      onLostPointerCapture={({ currentTarget }) => alert.release(currentTarget.clientHeight)}
    >
      <Picture src={R.imagePath(`dropdown_${style === "notice" ? "success" : style}.png`)} width={36} />
      <span className={css.lines} role="alert">
        {title && <strong>{title}</strong>}
        <span>{message}</span>
      </span>
    </button>
  );
});
