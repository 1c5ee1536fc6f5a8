import { isRefusal } from "../../base/requests/XhrError";

/** The service has said for good what becomes of a payment: nothing else is tried. */
export const isFinalRefusal = (error: unknown) => isRefusal(error) && error.reply.final === true;
