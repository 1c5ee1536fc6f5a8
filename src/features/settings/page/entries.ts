import { stack } from "../../../toolkit/stack";
import { R } from "../R";

interface SettingEntry {
  title: string;
  open(): unknown;
}

/** The pages that the settings lead to, in groups. */
export const entries: SettingEntry[][] = [
  [{ title: R.string("juveniles_protect_title"), open: () => stack.push("/juveniles", {}) }],
  [{ title: R.string("blacklist_screen_title"), open: () => stack.push("/blacklist", {}) }],
];
