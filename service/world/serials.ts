import type { Serial } from "../../wire/questions";

/** As companies count theirs: a phone that rounds one finds another thing, or none. */
const first = 1_344_200_000_000_000_000n;

/** How phones know an order, a payment or whatever else is numbered without end. */
export const serialOf = (number: number): Serial => (number ? `${first + BigInt(number)}` : "");

/** 0 for what never was one of ours. Older links and messages have the number itself. */
export function numberOf(serial: Serial): number {
  const sent = BigInt(serial);
  const number = Number(sent > first ? sent - first : sent);
  return Number.isSafeInteger(number) ? number : 0;
}

export const isSerial = (text: string) => /^1344200\d{12}$/.test(text);

/** Many services write them into their JSON as numbers, also into JSON that stands within it as a text. */
export const withBareSerials = (json: string) => json.replace(/(?<=\w\\*":)\\*"(1344200\d{12})\\*"/g, "$1");
