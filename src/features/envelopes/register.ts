import type { ConversationType } from "../../../wire/im";
import type { Serial } from "../../../wire/questions";
import { registerManager } from "../../base/managers";
import { screen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { Giver } from "./envelopesApi";

/** Whom it is for: a person, or a family's group. */
export interface Receiver {
  type: ConversationType;
  targetId: number;
}

/** A red envelope as it lies in a conversation. */
export interface Received {
  type: ConversationType;
  id: Serial;
  messageId: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/package": { args: Receiver };
    "/packageDialog": { args: Received };
    "/packageDetail": { args: { id: Serial } };
    /** The same, out of the dialog: its flap rises into the list's header. */
    "/packageOpened": { args: { id: Serial; giver: Giver } };
  }
}

declare module "../../base/managers" {
  interface ChatManager {
    /** Sends a red envelope into a conversation. */
    openPackageScreen(receiver: Receiver): Opened;
    /** A red envelope of a conversation. `isOpened`: this user has seen what became of it. */
    openPacket(received: Received & { isOpened: boolean }): Opened;
  }
}

screen("/package", () => import("./send/PackageScreen"));
screen("/packageDialog", () => import("./packet/PackageDialog"), { kind: "dialog" });
screen("/packageDetail", () => import("./shares/SharesScreen"));
screen("/packageOpened", () => import("./shares/SharesScreen"), { kind: "viewer" });

registerManager("chat", {
  openPackageScreen: (receiver) => stack.push("/package", receiver),
  openPacket: ({ isOpened, ...received }) =>
    isOpened ? stack.push("/packageDetail", { id: received.id }) : stack.push("/packageDialog", received),
});
