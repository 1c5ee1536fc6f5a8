import { when } from "mobx";
import { Config } from "../../../../base/phone/Config";
import { showError } from "../../../../kit/dialogs/Toast";
import { sleep } from "../../../../toolkit/timers";
import { roomPages } from "../../page/roomPages";
import { chooseWolfMode } from "./chooseWolfMode";
import type { WolfGame } from "./WolfGame";

declare module "../../../../base/phone/Config" {
  interface Settings {
    /** "true" once this device has offered the modes. */
    game_wolf_setmode_dialog_show: string;
  }
}

/** Whoever takes the first seat is asked for the mode: the first time, and wherever nobody has chosen one. */
export async function offerMode(model: WolfGame, life: AbortSignal) {
  const isAsked = () => model.isHost && model.game.phase === "wait" && roomPages().length > 0;
  try {
    await when(isAsked, { signal: life });
    if (Config.get("game_wolf_setmode_dialog_show") === "true" && model.game.mode) return;
    await sleep(1000, life);
    if (!isAsked()) return;
    Config.set("game_wolf_setmode_dialog_show", "true");
    await chooseWolfMode(model.room.rid);
  } catch (error) {
    if (!life.aborted) showError(error);
  }
}
