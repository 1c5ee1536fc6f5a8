import { showWaiting } from "../../toolkit/showWaiting";
import { RadioBottomSheet, type SheetItem } from "./RadioBottomSheet";

/** Something that a menu or a bar offers now: what is not possible now is not in its list. */
export interface MenuItem extends SheetItem {
  run(): unknown;
}

/** Does what its user chooses, and gives what comes of it. A menu without anything to choose does not open. */
export async function showMenu(
  items: readonly MenuItem[] | (() => readonly MenuItem[]),
  options: { title: string; icon?: string },
): Promise<unknown> {
  const offered = typeof items === "function" ? items() : items;
  if (!offered.length) return undefined;
  const chosen = await RadioBottomSheet.show(items, options);
  return chosen && showWaiting(() => chosen.run());
}
