import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { R } from "../../../base/R";
import { LoadedView } from "../../../kit/loading/LoadedView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Draft } from "./Draft";

interface Props<Settings extends object> {
  of: Draft<Settings>;
  title: string;
  children(settings: Settings): ReactNode;
}

/** Nothing can be sent before there is something to change, and nothing changes while it is being sent. */
export const SettingsPage = observer(function SettingsPage<Settings extends object>({
  of: draft,
  title,
  children,
}: Props<Settings>) {
  const { value, saved, submit } = draft;
  const send = value && !submit.busy ? submit.run : undefined;
  return (
    <OverflowScaffold appBar={<BaseAppBar title={title} actionTitle={R.string("base_submmit")} onPressed={send} />}>
      <LoadedView of={saved}>{() => draft.value && <div inert={submit.busy}>{children(draft.value)}</div>}</LoadedView>
    </OverflowScaffold>
  );
});
