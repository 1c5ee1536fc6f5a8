/*
 * Importing this module registers the `main` manager, through which other code reaches the clock
 * and `GameController`, then starts that controller.
 */
import { clock } from "../../base/clock";
import { registerManager } from "../../base/managers";
import { GameController } from "./GameController";

registerManager("main", {
  // Reads the clock at each call; a plain value would stay at the time of the import.
  getUnix: () => clock.unix,
  getGameState: GameController.getGameState,
  gameControllerSaveMessageId: GameController.saveMessageId,
});
GameController.init();
