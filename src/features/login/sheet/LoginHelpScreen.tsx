/*
 * Shows the advice for users who cannot log in, and a button that leads to the login by safe phone
 * number. The page keeps no state; it closes itself as soon as a login succeeds.
 */
import { eventCenter } from "../../../base/events";
import { getManager } from "../../../base/managers";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./LoginHelpScreen.module.css";

export function open(entry: Entry) {
  // Bound to the entry's `life`, so the listener ends with the page and does not close an entry
  // that is already gone.
  eventCenter.addListener("event.login", () => entry.close(), entry.life);
  // Empty, because `View` takes no model.
  return {};
}

const logInBySafeMobile = () => getManager("settings").openSafeMobileInputScreen({ type: "select", uid: 0 });

export const View = () => (
  <OverflowScaffold
    appBar={<BaseAppBar title={R.string("account_login_error")} />}
    bottomNavigationBar={<BottomButton onTap={logInBySafeMobile}>{R.string("login_safe_phone_num")}</BottomButton>}
  >
    <div className={css.text}>
      <p>{R.string("following_these_operations_when_login_error")}</p>
      <p>{R.string("operations_step_one")}</p>
      <p>{R.string("operations_step_two")}</p>
    </div>
  </OverflowScaffold>
);
