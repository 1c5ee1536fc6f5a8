import { registerManager } from "../../base/managers";
import { GameController } from "./GameController";

registerManager("main", {
  getGameState: GameController.getGameState,
  gameControllerSaveMessageId: GameController.saveMessageId,
});
GameController.init();
