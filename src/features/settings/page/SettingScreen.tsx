/*
 * Draws the settings page: the accounts, the groups of links, the switches and the button to log
 * out. `open` makes the model for the page's entry, and the view reads everything from it. Rows
 * and switches follow from the loaded settings, so a changed query value redraws them.
 */
import { observer } from "mobx-react-lite";
import { Session } from "../../../base/session/Session";
import { ListTile } from "../../../kit/lists/ListTile";
import { SwitchListTile } from "../../../kit/lists/SwitchListTile";
import { QueryView } from "../../../kit/loading/QueryView";
import { BaseAppBar } from "../../../kit/page/BaseAppBar";
import { BottomButton } from "../../../kit/page/BottomButton";
import { OverflowScaffold } from "../../../kit/page/OverflowScaffold";
import type { Entry } from "../../../toolkit/PageStack";
import { R } from "../R";
import { AccountSwitcher } from "./AccountSwitcher";
import { SettingModel } from "./SettingModel";
import css from "./SettingScreen.module.css";
import { settingEntriesFor } from "./settingEntriesFor";
import type { SwitchName } from "./settingsApi";

export const open = (entry: Entry) => new SettingModel(entry);

export const View = observer(function SettingScreen({ model }: { model: SettingModel }) {
  // The first title of a group is its key, so a group needs at least one entry, and no two groups
  // may start with the same title.
  return (
    <OverflowScaffold
      appBar={<BaseAppBar title={R.string("setting_screen_title")} />}
      bottomNavigationBar={
        <BottomButton kind="plain" onTap={Session.logout}>
          {R.string("setting_log_out")}
        </BottomButton>
      }
    >
      <QueryView of={model.settings}>
        {(settings) => (
          <div className={css.rows}>
            <AccountSwitcher model={model} />
            {settingEntriesFor(settings).map((group) => (
              <section key={group[0]?.title} className={css.group}>
                {group.map(({ title, open, hold }) => (
                  <ListTile key={title} title={title} onTap={open} onHold={hold} />
                ))}
              </section>
            ))}
            <Switches model={model} />
          </div>
        )}
      </QueryView>
    </OverflowScaffold>
  );
});

/**
 * The record type demands a line here for a new switch, even if it has no text. The texts are read
 * once, when the module loads.
 */
const subTitles: Record<SwitchName, string | undefined> = {
  invitations: undefined,
  noStrangers: R.string("setting_noStrangers_desc"),
  noMatches: R.string("setting_noMatches_desc"),
  noBoxes: R.string("setting_noBoxes_desc"),
};

/**
 * `turn` is taken off the model here, which works because the model binds its methods.
 */
const Switches = observer(function Switches({ model: { settings, turn } }: { model: SettingModel }) {
  // The entries keep the order in which `readSettings` adds them, which is the order on the page.
  // A switch that is missing there is not drawn. The cast is needed because `Object.entries` types
  // its keys as plain strings.
  const offered = Object.entries(settings.value?.switches ?? {}) as [SwitchName, boolean][];
  return offered.map(([name, isOn]) => (
    <SwitchListTile
      key={name}
      title={R.string(`setting_${name}`)}
      subTitle={subTitles[name]}
      value={isOn}
      onChanged={(wish) => turn(name, wish)}
    />
  ));
});
