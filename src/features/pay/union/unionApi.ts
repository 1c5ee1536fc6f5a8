import { toText } from "../../../base/read";
import { ask } from "../../../base/requests/ask";

const largest = 2n ** 63n - 1n;

/** A number as the service keeps it: more digits than a JavaScript number holds. What it cannot keep is none. */
export function unionId(digits: string): string {
  const id = BigInt(digits || 0);
  return id > largest ? "0" : `${id}`;
}

/** Gives the service's words for it. */
export const joinUnion = async (bid: string) => toText(await ask("broker/join", { form: { bid } }));
