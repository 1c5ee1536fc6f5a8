import { when } from "mobx";
import { Config, setting } from "../../../../base/phone/Config";
import { showError } from "../../../../kit/dialogs/Toast";
import { sleep } from "../../../../toolkit/timers";
import { roomPages } from "../../page/roomPages";
import { chooseWolfMode } from "./chooseWolfMode";
import type { WolfGame } from "./WolfGame";

/** "true" once this device has offered the modes. */
const isOffered = setting("game_wolf_setmode_dialog_show", { of: "phone", secret: false });

/** Whoever takes the first seat is asked for the mode: the first time, and wherever nobody has chosen one. */
export async function offerMode(model: WolfGame, life: AbortSignal) {
  const isAsked = () => model.isHost && model.game.phase === "wait" && roomPages().length > 0;
  try {
    await when(isAsked, { signal: life });
    if (Config.get(isOffered) === "true" && model.game.mode) return;
    await sleep(1000, life);
    if (!isAsked()) return;
    Config.set(isOffered, "true");
    await chooseWolfMode(model.room.rid);
  } catch (error) {
    if (!life.aborted) showError(error);
  }
}
