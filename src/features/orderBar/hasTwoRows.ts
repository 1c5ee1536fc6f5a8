import { orderActionsInChat } from "../../kit/orders/orderActs";
import type { ChatOrder } from "./barApi";

/** What is paid in gifts has no room for them beside its steps, which stand in a row of their own. */
export const hasTwoRows = (order: ChatOrder) => order.version > 0 && orderActionsInChat(order).length > 0;
