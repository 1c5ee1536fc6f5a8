import { eventCenter } from "../../../base/events";
import { getManager, hasManager } from "../../../base/managers";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./LoginHelpScreen.module.css";

export function open(entry: Entry) {
  eventCenter.addListener("event.login", () => entry.close(), entry.life);
  return {};
}

const logInBySafeMobile = () => getManager("settings").openSafeMobileInputScreen({ type: "select", uid: 0 });

/** A way out for those who cannot log in. */
export const View = () => (
  <div className={css.page}>
    <BaseAppBar title={R.string("account_login_error")} />
    <main className={css.text}>
      <p>{R.string("following_these_operations_when_login_error")}</p>
      <p>{R.string("operations_step_one")}</p>
      <p>{R.string("operations_step_two")}</p>
    </main>
    {hasManager("settings", "openSafeMobileInputScreen") && (
      <BottomButton onTap={logInBySafeMobile}>{R.string("login_safe_phone_num")}</BottomButton>
    )}
  </div>
);
