/*
 * Sheets behind the room menu that let the user pick a value and then save it as one room setting.
 * Each function waits for the choice and sends it through roomApi.opSetting; closing a sheet
 * without a choice sends nothing. The theme entry has two stages: its first sheet picks which
 * second sheet to open.
 */
import type { RoomConfig } from "../../../../wire/room";
import { toList, toText } from "../../../base/read";
import { displayModalBottomSheet } from "../../../kit/dialogs/overlay";
import { RadioBottomSheet, type SheetItem } from "../../../kit/dialogs/RadioBottomSheet";
import { roomApi } from "../roomApi";
import type { ChatRoomData } from "../session/ChatRoomData";
import { gameFieldsOf } from "../session/records";
import { BackgroundSheet } from "./BackgroundSheet";
import { R } from "./R";
import { SettingSheet, type SwitchSetting } from "./SettingSheet";

/**
 * The generic type keeps the extra fields of the items, so callers get back the value or show
 * function that they put in.
 */
const choose = <Item extends SheetItem>(items: Item[]) =>
  RadioBottomSheet.show(items, { title: R.string("room_operate_options") });

/** Starts, pauses or stops adding up the gifts on the seats. Stopping also clears the sums. */
export async function changeGiftCounting({ rid, config }: ChatRoomData) {
  const start = { label: R.string("room_package_start"), value: 1 };
  const pause = { label: R.string("room_package_pause"), value: 2 };
  const resume = { label: R.string("room_package_resume"), value: 1 };
  const stop = { label: R.string("room_package_stop"), value: 0 };
  // Indexed by the package state: 0 or no config offers start, 1 offers pause and stop, 2 offers
  // resume and stop. Another number finds no items, and then no sheet opens.
  const items = [[start], [pause, stop], [resume, stop]][config?.package ?? 0];
  const chosen = items && (await choose(items));
  // Tests the chosen item and not its value, since stop has the value 0 and must still be sent.
  if (chosen) await roomApi.opSetting(rid, "package", chosen.value);
}

/** Asks for the countdown's length. The service takes minutes, and seconds as negative numbers. */
export async function startRoomCountdown(rid: number) {
  const seconds = [15, 30].map((count) => ({ label: R.string("room_few_secs", count), value: -count }));
  // The index starts at 0, so adding 1 gives the values 1 to 10; with the two above, the sheet has
  // -15, -30, 1, 2 and so on.
  const minutes = Array.from({ length: 10 }, (_, index) => ({ label: R.string("room_few_mins", index + 1), value: index + 1 }));
  const chosen = await choose([...seconds, ...minutes]);
  if (chosen) await roomApi.opSetting(rid, "counter", chosen.value);
}

export async function changeRoomTheme(room: ChatRoomData) {
  const { types, property } = room.config ?? {};
  // These rooms get the background only; the switches are left out of the first sheet.
  const isFixed = types === "radio-defend" || types === "cp-love" || property === "private";
  const background = { label: R.string("room_set_background"), show: chooseBackground };
  const switches = { label: R.string("room_system_config"), show: chooseSetting };
  const chosen = await choose(isFixed ? [background] : [background, switches]);
  // The second sheet opens after the first has returned its choice.
  await chosen?.show(room);
}

async function chooseBackground({ rid, config }: ChatRoomData) {
  // An empty list is fine here: the sheet then shows the usual backgrounds.
  const names = toList(gameFieldsOf<RoomConfig>(config).themeSwitchBackground).map((name) => toText(name));
  const name = await displayModalBottomSheet<string>({
    veil: false,
    ground: "night",
    // Passing close as onChosen makes the tapped name the result of the awaited sheet.
    builder: (close) => <BackgroundSheet names={names} current={config?.background ?? ""} onChosen={close} />,
  });
  if (name) await roomApi.opSetting(rid, "background", name);
}

async function chooseSetting(room: ChatRoomData) {
  const setting = await displayModalBottomSheet<SwitchSetting>({
    ground: "night",
    // The first accepted change closes the sheet, so one visit saves one switch. A refused change
    // does not call close and leaves it open.
    builder: (close) => <SettingSheet room={room} onChanged={close} />,
  });
  if (setting) await roomApi.opSetting(room.rid, setting.type, setting.value);
}
