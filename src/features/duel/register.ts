import { registerScreen } from "../../toolkit/PageStack";
import type { LobbyInvitation } from "./GameController";

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/game": { args: LobbyInvitation };
  }
}

declare module "../../base/managers" {
  interface MainManager {
    /** The service's time, in seconds. */
    getUnix(): number;
    /** The response to the invitation with this `rid`; 0 until it is answered. */
    getGameState(rid: string): number;
    /** Remembers the message that shows the invitation, because the response is saved in it. */
    gameControllerSaveMessageId(rid: string, messageId: number): void;
  }
}

registerScreen("/game", () => import("./lobby/GameScreen"), { isDark: true });
