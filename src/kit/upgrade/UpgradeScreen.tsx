/*
 * Shows the offered version with one button, whose label doubles as the download progress. The
 * state lives in the model passed as the argument, so the download doesn't depend on this page.
 */
import { observer } from "mobx-react-lite";
import type { Entry } from "../../toolkit/PageStack";
import { Button } from "../controls/Button";
import { BaseAppBar } from "../page/BaseAppBar";
import { OverflowScaffold } from "../page/OverflowScaffold";
import { R } from "./R";
import type { UpgradeModel } from "./UpgradeModel";
import css from "./UpgradeScreen.module.css";

export function open(entry: Entry<UpgradeModel>) {
  // A forced update blocks leaving here, and the view hides the back button to match.
  if (entry.args.info.force) entry.mayLeave = () => false;
  return entry.args;
}

export const View = observer(function UpgradeScreen({ model }: { model: UpgradeModel }) {
  const { info, label, press } = model;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("update_tips")} showBack={!info.force} />}>
      <section className={css.news}>
        <h2>V{info.versionCode}</h2>
        <p>{info.message}</p>
        <Button size="large" onTap={press}>
          {label}
        </Button>
      </section>
    </OverflowScaffold>
  );
});
