/*
 * Draws a room's switches from its config and turns a flip into a type and value pair for the
 * caller. Nothing is sent to the service here: onChanged receives the setting, and the caller
 * decides what to do with it. The observer redraws the list when the observable config changes.
 */
import { observer } from "mobx-react-lite";
import { Switch } from "../../../kit/controls/Switch";
import { Toast } from "../../../kit/dialogs/Toast";
import type { ChatRoomData } from "../session/ChatRoomData";
import { R } from "./R";
import css from "./Sheets.module.css";

/** The new value of a switch, as the service takes it. */
export interface SwitchSetting {
  type: "nine" | "mode" | "display_rank" | "reception" | "paier";
  value: 0 | 1;
}

interface Props {
  room: ChatRoomData;
  onChanged(setting: SwitchSetting): void;
}

/**
 * Without a config there is nothing to draw, so the sheet stays empty until one is there.
 */
export const SettingSheet = observer(function SettingSheet({ room: { config }, onChanged }: Props) {
  if (!config) return null;
  const settings = [
    { type: "nine", label: R.string("room_show_admin_chair"), isOn: !config.nine },
    { type: "mode", label: R.string("room_in_mic_free"), isOn: config.mode === "auto" },
    { type: "display_rank", label: R.string("room_show_rank"), isOn: config.displayRank },
    { type: "reception", label: R.string("room_show_reception"), isOn: config.reception },
    { type: "paier", label: R.string("room_show_boss_chair"), isOn: config.paier },
  ] as const;
  // While the config has a game, only "mode" may change; another switch just shows a toast and
  // onChanged is not called. Otherwise switching "reception" on gives { type: "reception", value:
  // 1 }.
  const change = (type: SwitchSetting["type"], on: boolean) => {
    if (type === "mode" || !config.game) onChanged({ type, value: on ? 1 : 0 });
    else Toast.show(R.string("room_the_room_not_support_modify_setting"));
  };
  return (
    <ul className={css.settings}>
      {settings.map(({ type, label, isOn }) => (
        <li key={type}>
          <span>{label}</span>
          <Switch label={label.replace("\n", "")} value={isOn} onChanged={(on) => change(type, on)} />
        </li>
      ))}
    </ul>
  );
});
