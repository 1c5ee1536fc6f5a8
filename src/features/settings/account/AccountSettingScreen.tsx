import { observer } from "mobx-react-lite";
import { ListTile } from "../../../kit/lists/ListTile";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import css from "../page/SettingScreen.module.css";
import { AccountSettingModel } from "./AccountSettingModel";
import { R } from "./R";

export const open = (entry: Entry) => new AccountSettingModel(entry);

export const View = observer(function AccountSettingScreen({ model }: { model: AccountSettingModel }) {
  return (
    <OverflowScaffold appBar={<BaseAppBar title={R.string("account_setting_title")} />}>
      <QueryView of={model.account}>
        {(account) =>
          model.rows(account).map((group, at) => (
            <section key={group[0]?.title} className={css.group}>
              {group.map((row) => (
                <ListTile key={row.title} title={row.title} subTitle={row.value} onTap={row.open} />
              ))}
              {at === 0 && <Lock model={model} />}
            </section>
          ))
        }
      </QueryView>
    </OverflowScaffold>
  );
});

const Lock = observer(function Lock({ model: { lockTitle, isLocked, lock } }: { model: AccountSettingModel }) {
  return lockTitle && <SwitchListTile title={lockTitle} value={isLocked} onChanged={lock.run} />;
});
