import { toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

const largest = 2n ** 63n - 1n;

/** The id as text, as it may be too long for a JavaScript number. "0" if the service could not store it. */
export function toUnionId(digits: string): string {
  const id = BigInt(digits || 0);
  return id > largest ? "0" : `${id}`;
}

/** Returns the service's text for the user. */
export const joinUnion = async (bid: string) => toText(await ask("broker/join", { form: { bid } }));
