import { registerScreen } from "../../toolkit/PageStack";
import type { LobbyInvitation } from "./GameController";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/game": { args: LobbyInvitation };
  }
}

declare module "../../base/managers" {
  interface MainManager {
    /** Seconds by the service's clock. */
    getUnix(): number;
    /** What was answered to the invitation with this `rid`, as soon as it is known; 0 while nobody has. */
    getGameState(rid: string): number;
    /** The message that shows the invitation: the answer is written into it. */
    gameControllerSaveMessageId(rid: string, messageId: number): void;
  }
}

registerScreen("/game", () => import("./lobby/GameScreen"), { isDark: true });
