import { when } from "mobx";
import { Config, setting } from "../../../../base/phone/Config";
import { showError } from "../../../../kit/dialogs/Toast";
import type { SafePromise } from "../../../../toolkit/SafePromise";
import { sleep } from "../../../../toolkit/timers";
import { findRoomPages } from "../../page/findRoomPages";
import { chooseWolfMode } from "./chooseWolfMode";
import type { WolfGame } from "./WolfGame";

/** "true" once this device has offered the modes. */
const isOffered = setting("game_wolf_setmode_dialog_show", { of: "phone", secret: false });

/**
 * Offers the mode to the user on the first seat: while none is chosen, and else once on each phone. Managers are offered it only
 * while none is chosen, as the room's settings have it, too.
 */
export function offerMode(model: WolfGame, life: AbortSignal): SafePromise;
export async function offerMode(model: WolfGame, life: AbortSignal) {
  const isSettled = () => model.game.mode > 0 && (Config.get(isOffered) === "true" || model.room.purview !== "normal");
  const isAsked = () =>
    model.isHost && model.game.phase === "wait" && !model.hasAskedForMode && !isSettled() && findRoomPages().length > 0;
  try {
    await when(isAsked, { signal: life });
    await sleep(1000, life);
    if (!isAsked()) return;
    Config.set(isOffered, "true");
    await chooseWolfMode(model.room.rid);
  } catch (error) {
    if (!life.aborted) showError(error);
  }
}
