/*
 * Builds the rows of the settings page as groups of titles with their actions. The guild data from
 * the settings decides what a tap on the guild row does. Entries that are not offered are filtered
 * out at the end, so the page gets just what it must draw.
 */
import { getManager } from "../../../base/managers";
import { Util } from "../../../base/phone/Util";
import { writeClipboard } from "../../../device/clipboard";
import { Toast } from "../../../kit/dialogs/Toast";
import { BaseWebviewScreen } from "../../../kit/web/openWeb";
import { stack } from "../../../toolkit/stack";
import { R } from "../R";
import type { SettingsPageData } from "./settingsApi";

interface SettingEntry {
  title: string;
  /**
   * Missing means offered; see the default in the filter.
   */
  offered?: boolean;
  open(): unknown;
  /** Called on a long press. */
  hold?: () => unknown;
}

/** The pages that the settings lead to, in groups. */
export function settingEntriesFor({ guild }: SettingsPageData): SettingEntry[][] {
  const settings = getManager("settings");
  // Hides two entries of the second group. The guild row stays, so that group does not become
  // empty.
  const isReviewed = Util.isAndroidVerify;
  const groups: SettingEntry[][] = [
    [
      { title: R.string("setting_account"), open: () => stack.push("/accountSetting", {}) },
      { title: R.string("juveniles_protect_title"), open: () => stack.push("/juveniles", {}) },
    ],
    [
      {
        title: R.string("setting_guild"),
        open: () => openGuild(guild),
        hold: () => copyGuild(guild),
      },
      {
        title: R.string("setting_hot"),
        offered: !isReviewed,
        open: () => settings.openUserHotScreen(),
      },
      { title: R.string("blacklist_screen_title"), offered: !isReviewed, open: () => stack.push("/blacklist", {}) },
    ],
  ];
  return groups.map((group) => group.filter(({ offered = true }) => offered));
}

/** Opens the guild's page for its administrator. A member gets its id copied, to pass it on. */
async function openGuild({ id, page }: SettingsPageData["guild"]) {
  // The page goes first, then the missing guild. An id of 42 without a page is copied as "42"; an
  // id of 0 without a page opens the guild screen of the manager.
  if (page) return BaseWebviewScreen.show({ url: page, title: R.string("setting_guild_page") });
  if (!id) return getManager("settings").openUnionSetScreen();
  await copyGuild({ id });
}

async function copyGuild({ id }: Pick<SettingsPageData["guild"], "id">) {
  // Without a guild a long press does nothing.
  if (!id) return;
  await writeClipboard(`${id}`);
  Toast.show(R.string("setting_copied", id));
}
