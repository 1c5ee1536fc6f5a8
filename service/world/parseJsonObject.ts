import { toUSVString } from "node:util";

/** Deeper than anything that clients send. */
const deepest = 20;
/** In characters, without the texts: in what clients send only those are long. To read a list as long would keep everybody waiting. */
const longest = 16 << 10;
/** Begins or ends a text. */
const mark = /(?<!\\)(?:\\\\)*"/;

function isLight(json: string) {
  if (json.length <= longest) return true;
  const parts = json.split(mark, longest);
  return parts.length < longest && parts.filter((_, at) => at % 2 === 0).join("").length <= longest;
}

/** Whoever makes a text or a number of an object, or writes it again, stumbles over names like `toString` and over what has no end. */
function smooth(given: Record<string, unknown>, depth = 0) {
  if (depth > deepest) throw new SyntaxError("Too deep");
  for (const [name, value] of Object.entries(given)) {
    if (name in Object.prototype) delete given[name];
    else if (typeof value === "string")
      given[name] = toUSVString(value); // in JSON half a character can come
    else if (typeof value === "object" && value) smooth(value as typeof given, depth + 1);
  }
  return given;
}

/** The object in JSON that somebody wrote. What is none is a `SyntaxError`. */
export function parseJsonObject(json: string): Record<string, unknown> {
  if (!isLight(json)) throw new SyntaxError("Too many parts");
  const given: unknown = JSON.parse(json);
  if (typeof given !== "object" || !given || Array.isArray(given)) throw new SyntaxError("No object");
  return smooth(given as Record<string, unknown>);
}
