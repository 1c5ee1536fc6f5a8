import { toUSVString } from "node:util";

/** The deepest nesting that is allowed. Clients send less. */
const maxDepth = 20;
/** The most characters outside of strings. Clients send fewer, and parsing more would block the service. */
const maxLength = 16 << 10;
/** A quotation mark that begins or ends a string, so not an escaped one. */
const mark = /(?<!\\)(?:\\\\)*"/;

function isLight(json: string) {
  if (json.length <= maxLength) return true;
  const parts = json.split(mark, maxLength);
  return parts.length < maxLength && parts.filter((_, at) => at % 2 === 0).join("").length <= maxLength;
}

/** Removes names like `toString`, on which conversions to text or number would fail. Refuses objects that are too deep. */
function smooth(given: Record<string, unknown>, depth = 0) {
  if (depth > maxDepth) throw new SyntaxError("Too deep");
  for (const [name, value] of Object.entries(given)) {
    if (name in Object.prototype) delete given[name];
    else if (typeof value === "string")
      given[name] = toUSVString(value); // JSON may contain half of a surrogate pair
    else if (typeof value === "object" && value) smooth(value as typeof given, depth + 1);
  }
  return given;
}

/** Parses a JSON object from a user. Anything else throws a `SyntaxError`. */
export function parseJsonObject(json: string): Record<string, unknown> {
  if (!isLight(json)) throw new SyntaxError("Too many parts");
  const given: unknown = JSON.parse(json);
  if (typeof given !== "object" || !given || Array.isArray(given)) throw new SyntaxError("No object");
  return smooth(given as Record<string, unknown>);
}
