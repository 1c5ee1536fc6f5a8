import { registerManager } from "../../base/managers";
import { VqWebSocket } from "../../link/VqWebSocket";
import { GameController } from "./GameController";

registerManager("main", {
  getUnix: () => VqWebSocket.instance.unix,
  getGameState: GameController.getGameState,
  gameControllerSaveMessageId: GameController.saveMessageId,
});
GameController.init();
