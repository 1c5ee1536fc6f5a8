import { XhrError } from "../../base/requests/Xhr";

/** Where a refusal is not told in the service's own words. */
export const inWords = (error: unknown, words: string) =>
  error instanceof XhrError && error.code === "Api" ? new Error(words) : error;
