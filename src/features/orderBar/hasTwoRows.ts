import { orderActionsInChat } from "../../kit/orders/orderActions";
import type { ChatOrder } from "./barApi";

/** Whether the buttons have a row of their own: beside the gifts that pay for an order there is no room. */
export const hasTwoRows = (order: ChatOrder) => order.version > 0 && orderActionsInChat(order).length > 0;
