import { mayStep } from "../../../wire/orderSteps";
import type { ChatOrder } from "./barApi";

/** Its buyer adds gifts to an order as long as it goes on. */
export const mayAdd = ({ by, version, state, ...order }: Pick<ChatOrder, "by" | "version" | "state" | "isPaid">) =>
  by === "buyer" && version > 0 && (state === "sent" || mayStep({ ...order, version, state }, by, "service_complete"));
