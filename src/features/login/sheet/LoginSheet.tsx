/*
 * Draws the sheet that lists the ways to log in. `open` builds the model for a stack entry, and
 * the view observes the model's `ways`, so it draws again when the search for installed apps ends.
 * Until then just the heading and the help button show.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import css from "./LoginSheet.module.css";
import { LoginSheetModel } from "./LoginSheetModel";
import { LoginWayButton } from "./LoginWayButton";

export const open = (entry: Entry<{ isBarrierDismissible: boolean }>) => new LoginSheetModel(entry);

export const View = observer(function LoginSheet({ model }: { model: LoginSheetModel }) {
  // The handlers still work when taken off the model, because its constructor binds them with
  // `autoBind`.
  const { ways, wechat, qq, phone, help } = model;
  return (
    <>
      <h2 className={css.header}>{R.string("select_login_way")}</h2>
      <div className={css.ways}>
        {ways?.wechat && <LoginWayButton picture="login_wechat.svg" name={R.string("common_string_wechat")} onTap={wechat} />}
        {ways?.qq && <LoginWayButton picture="login_qq.svg" name="QQ" onTap={qq} />}
        {ways && <LoginWayButton picture="login_phone.svg" name={R.string("login_by_phone")} onTap={phone} />}
      </div>
      <footer className={css.footer}>
        <button type="button" className={css.help} onClick={help}>
          {R.string("encounter_problems_when_login")}
        </button>
      </footer>
    </>
  );
});
