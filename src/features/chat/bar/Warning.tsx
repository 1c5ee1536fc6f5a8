/*
 * Draws the countdown of the shared `chatWarning` over the bar. It owns no timer: as an observer
 * it is drawn again whenever `left` changes.
 */
import { observer } from "mobx-react-lite";
import { Util } from "../../../base/phone/Util";
import { NumText } from "../../../kit/marks/NumText";
import { WebviewScreen } from "../../../kit/web/openWeb";
import { R } from "../R";
import { chatWarning } from "./ChatWarning";
import css from "./Warning.module.css";

/** The warning about the rules. Covers the whole bar; a tap opens the rules. */
export const Warning = observer(function Warning() {
  const { left, rules } = chatWarning;
  // At 0 nothing is drawn, which uncovers the bar again.
  if (!left) return null;
  const show = () => WebviewScreen.show({ url: rules.url, title: R.string("help") });
  return (
    <button type="button" className={css.warning} onClick={show}>
      <span>
        {R.string("chat_content_notice", Util.appName)}
        <b>《{rules.name}》</b>，{R.string("chat_maintain_platform_order")}
      </span>
      <NumText>{left}s</NumText>
    </button>
  );
});
