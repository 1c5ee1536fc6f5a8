import { registerManager } from "../../../base/managers";
import { showError } from "../../../kit/dialogs/Toast";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { registerScreen } from "../../../toolkit/PageStack";
import type { ChatRoomData } from "../session/ChatRoomData";

export interface Guarded {
  room: ChatRoomData;
  to: number;
  name: string;
  /** What is chosen at first. */
  type: number;
  /** What the user is to this host already. */
  has: number[];
}

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/defendBuy": { args: Guarded; gives: boolean };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    /** Becomes somebody's guard, or takes the seat of one. `defend` is what the user has of it already; `type`: he wants to pay for this one. */
    openDefendTypes(options: { to: number; name: string; defend: unknown[]; type?: number }): Opened;
  }
}

registerScreen("/defendBuy", () => import("./DefendBuyPanel"), { kind: "sheet" });

registerManager("room", {
  openDefendTypes: (host) =>
    abortIfLeft(import("./displayDefendTypes"))
      .then(({ displayDefendTypes }) => displayDefendTypes(host))
      .catch(showError),
});
