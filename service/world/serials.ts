import { type Serial, serial } from "../../wire/requestSchema";

/** As companies count theirs: a phone that rounds one finds another thing, or none. */
const first = 1_344_200_000_000_000_000n;

/** How phones know an order, a payment or whatever else is numbered without end. */
export const numberToSerial = (number: number): Serial => (number ? `${first + BigInt(number)}` : "");

/** 0 for what never was one of ours. Older links and messages have the number itself. */
export function fromSerial(serial: Serial): number {
  const sent = BigInt(serial);
  const number = Number(sent > first ? sent - first : sent);
  return Number.isSafeInteger(number) ? number : 0;
}

/** Of a purchase's wish, whose words may be anything. */
export const numberIn = (word: unknown) => fromSerial(serial(`${word}`) ?? "");

export const isSerial = (text: string) => /^13442\d{14}$/.test(text);

/** Many services write them into their JSON as numbers, also into JSON that stands within it as a text. */
export const withBareSerials = (json: string) => json.replace(/(?<=\w\\*":)\\*"(13442\d{14})\\*"/g, "$1");
