import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../../../base/R";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { SettingsDraft } from "./SettingsDraft";

interface Props<Settings extends object> {
  of: SettingsDraft<Settings>;
  title: string;
  children(settings: Settings): ReactNode;
}

/** A page of settings. They cannot be sent before they are loaded, nor changed while they are being sent. */
export const SettingsPage = observer(function SettingsPage<Settings extends object>({
  of: draft,
  title,
  children,
}: Props<Settings>) {
  const { value, saved, submit } = draft;
  const send = value && !submit.busy ? submit.run : undefined;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} actionTitle={R.string("base_submmit")} onPressed={send} />}>
      <QueryView of={saved}>{() => draft.value && <div inert={submit.busy}>{children(draft.value)}</div>}</QueryView>
    </OverflowScaffold>
  );
});
