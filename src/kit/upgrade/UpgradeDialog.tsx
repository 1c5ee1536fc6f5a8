/*
 * Shows an update offer with two buttons. The offer itself carries the accept action, so the same
 * dialog serves a page reload and a package download.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../toolkit/PageStack";
import { Button } from "../controls/Button";
import css from "../dialogs/ConfirmDialog.module.css";
import type { UpgradeOffer } from "./offerUpgrade";
import { openWebsite } from "./openWebsite";
import { R } from "./R";
import own from "./UpgradeDialog.module.css";

export function open(entry: Entry<UpgradeOffer>) {
  entry.dismissible = false;
  // A forced offer can't be left, so its left button opens the website and the dialog stays.
  if (entry.args.force) entry.mayLeave = () => false;
  return entry;
}

export const View = observer(function UpgradeDialog({ model: dialog }: { model: Entry<UpgradeOffer> }) {
  const { versionCode, message, force, take } = dialog.args;
  // An offer without a version code gets the bare heading; "12" appends " V12".
  return (
    <div className={css.dialog}>
      <h2 className={css.title}>{R.string("there_is_new_version") + (versionCode ? ` V${versionCode}` : "")}</h2>
      {message && <p className={`${css.text} ${own.news}`}>{message}</p>}
      <div className={css.buttons}>
        <Button kind="plain" onTap={force ? openWebsite : () => dialog.leave()}>
          {R.string(force ? "go_official_website" : "cancel")}
        </Button>
        <Button onTap={() => take(dialog)}>{R.string("update_now")}</Button>
      </div>
    </div>
  );
});
