import { isRefusal } from "../../base/requests/XhrError";

/** Replaces the service's text of a refusal by another one. Other errors stay. */
export const rewordRefusal = (error: unknown, words: string) => (isRefusal(error) ? new Error(words) : error);
