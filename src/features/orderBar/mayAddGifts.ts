import { mayMoveOrder } from "../../../wire/orderSteps";
import type { ChatOrder } from "./barApi";

/** Whether the user can add gifts to an order: only its buyer, while it is in progress. */
export const mayAddGifts = ({ by, version, state, ...order }: Pick<ChatOrder, "by" | "version" | "state" | "isPaid">) =>
  by === "buyer" && version > 0 && (state === "sent" || mayMoveOrder({ ...order, version, state }, by, "service_complete"));
