import { registerManager } from "../../../base/managers";
import { showError } from "../../../kit/dialogs/Toast";
import { abortIfLeft } from "../../../toolkit/abortIfLeft";
import { registerScreen } from "../../../toolkit/PageStack";
import type { ChatRoomData } from "../session/ChatRoomData";

export interface GuardPurchaseArgs {
  room: ChatRoomData;
  to: number;
  name: string;
  /** The type that is selected at first. */
  type: number;
  /** The types that the user already has with this host. */
  has: number[];
}

declare module "../../../toolkit/PageStack" {
  interface Screens {
    "/defendBuy": { args: GuardPurchaseArgs; gives: boolean };
  }
}

declare module "../../../base/managers" {
  interface RoomManager {
    /** Makes the user a guard, or gives him a guard's seat. `defend`: the types that he has; `type`: the one to buy. */
    openDefendTypes(options: { to: number; name: string; defend: unknown[]; type?: number }): PageResult;
  }
}

registerScreen("/defendBuy", () => import("./DefendBuyPanel"), { kind: "sheet", needsPause: true });

registerManager("room", {
  openDefendTypes: (host) =>
    abortIfLeft(import("./displayDefendTypes"))
      .then(({ displayDefendTypes }) => displayDefendTypes(host))
      .catch(showError),
});
