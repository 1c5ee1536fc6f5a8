import { isRefusal } from "../../base/requests/XhrError";

/** Whether the service has refused a payment for good, so that no other way need be tried. */
export const isFinalRefusal = (error: unknown) => isRefusal(error) && error.reply.final === true;
