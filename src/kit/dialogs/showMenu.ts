import { runWithPulse } from "../../toolkit/runWithPulse";
import { RadioBottomSheet, type SheetItem } from "./RadioBottomSheet";

/** An action that a menu or a bar offers. Actions that are not possible now are left out of the list. */
export interface MenuItem extends SheetItem {
  run(): unknown;
}

/** Runs the action that the user chooses, and returns its result. A menu without actions does not open. */
export async function showMenu(
  items: readonly MenuItem[] | (() => readonly MenuItem[]),
  options: { title: string; icon?: string },
): Promise<unknown> {
  const offered = typeof items === "function" ? items() : items;
  if (!offered.length) return undefined;
  const chosen = await RadioBottomSheet.show(items, options);
  return chosen && runWithPulse(() => chosen.run());
}
