import type { ConversationType } from "../../../wire/im";
import type { Serial } from "../../../wire/requestSchema";
import { registerManager } from "../../base/managers";
import { registerScreen } from "../../toolkit/PageStack";
import { stack } from "../../toolkit/stack";
import type { EnvelopeGiver } from "./envelopesApi";

/** The receiver: a person, or a family's group. */
export interface EnvelopeRecipient {
  type: ConversationType;
  targetId: number;
}

/** A red envelope in a conversation. */
export interface ReceivedEnvelope {
  type: ConversationType;
  id: Serial;
  messageId: number;
}

declare module "../../toolkit/PageStack" {
  interface Screens {
    "/package": { args: EnvelopeRecipient };
    "/packageDialog": { args: ReceivedEnvelope };
    "/packageDetail": { args: { id: Serial } };
    /** The same list of shares as `/packageDetail`, opened from the dialog: the card's flap rises into its header. */
    "/packageOpened": { args: { id: Serial; giver: EnvelopeGiver } };
  }
}

declare module "../../base/managers" {
  interface ChatManager {
    /** Opens the form that sends a red envelope into a conversation. */
    openPackageScreen(receiver: EnvelopeRecipient): PageResult;
    /** Opens a red envelope of a conversation. `isOpened`: the user has seen its result, and gets the list of shares. */
    openPacket(received: ReceivedEnvelope & { isOpened: boolean }): PageResult;
  }
}

registerScreen("/package", () => import("./send/PackageScreen"));
registerScreen("/packageDialog", () => import("./packet/PackageDialog"), { kind: "dialog" });
registerScreen("/packageDetail", () => import("./shares/SharesScreen"));
registerScreen("/packageOpened", () => import("./shares/SharesScreen"), { kind: "viewer" });

registerManager("chat", {
  openPackageScreen: (receiver) => stack.push("/package", receiver),
  openPacket: ({ isOpened, ...received }) =>
    isOpened ? stack.push("/packageDetail", { id: received.id }) : stack.push("/packageDialog", received),
});
