import { R } from "../R";

/** Error codes in the order of their texts. `Api` has none, as the service sends the text. */
const codes = [
  "Domain",
  "Network",
  "Conn",
  "Timeout",
  "Encoding",
  "Iconv",
  "Json",
  "Forbidden",
  "HttpStatus",
  "Unknown",
  "Api",
] as const;
export type XhrErrorCode = (typeof codes)[number];

/** A failed request. Its message is the text for the user. */
export class XhrError extends Error {
  constructor(
    readonly code: XhrErrorCode,
    message?: string,
    /** The service's response, which may hold more than a text. `status`: an HTTP status other than 200. */
    readonly reply: Record<string, unknown> = {},
  ) {
    super(code === "Api" ? message : R.array("xhr_error_type_array")[codes.indexOf(code)]);
  }

  override toString() {
    return this.message;
  }
}

/** Whether the service has refused the request. */
export const isRefusal = (error: unknown): error is XhrError => error instanceof XhrError && error.code === "Api";

/** Adds a text to refusals without a reason: `….catch(addRefusalText("投票失败"))`. */
export const addRefusalText = (text: string) => (error: unknown) => {
  throw isRefusal(error) && !error.message ? new XhrError("Api", text, error.reply) : error;
};

/** Whether the service may have executed the request although it failed. */
export const isOutcomeUnknown = (error: unknown) => error instanceof XhrError && error.code !== "Api";

/** Whether the service works, but does not know this request. */
export const isUnsupportedRequest = (error: unknown) =>
  error instanceof XhrError && (["Api", "Json", "Forbidden"].includes(error.code) || error.reply.status === 404);
