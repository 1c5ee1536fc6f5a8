import { isRefusal } from "../../base/requests/XhrError";

/** Where a refusal is not told in the service's own words. */
export const rewordRefusal = (error: unknown, words: string) => (isRefusal(error) ? new Error(words) : error);
