import { R } from "../R";

/** In the order of their texts. `Api` has none: there the service says what is wrong. */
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

/** What went wrong, with the text that the user reads. */
export class XhrError extends Error {
  constructor(
    readonly code: XhrErrorCode,
    message?: string,
    /** The refusal as it came: some say more than a text. Another status than 200 stands in `status`. */
    readonly reply: Record<string, unknown> = {},
  ) {
    super(code === "Api" ? message : R.array("xhr_error_type_array")[codes.indexOf(code)]);
  }

  override toString() {
    return this.message;
  }
}

/** The service has answered, and said no. */
export const isRefusal = (error: unknown): error is XhrError => error instanceof XhrError && error.code === "Api";

/** For a refusal that gives no reason: `….catch(refusedAs("投票失败"))`. */
export const refusedAs = (text: string) => (error: unknown) => {
  throw isRefusal(error) && !error.message ? new XhrError("Api", text, error.reply) : error;
};

/** Nobody knows what the service made of it. */
export const isOutcomeUnknown = (error: unknown) => error instanceof XhrError && error.code !== "Api";

/** The service is well, and knows no such question. */
export const isUnsupportedRequest = (error: unknown) =>
  error instanceof XhrError && (["Api", "Json", "Forbidden"].includes(error.code) || error.reply.status === 404);
