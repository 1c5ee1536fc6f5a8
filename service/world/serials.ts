import { type Serial, serial } from "../../wire/requestSchema";

/** The lowest serial. All exceed JavaScript's safe integers, as in other services, so that a client that rounds them fails. */
const first = 1_344_200_000_000_000_000n;

/** The serial by which clients know an order, a payment or another numbered record. */
export const numberToSerial = (number: number): Serial => (number ? `${first + BigInt(number)}` : "");

/** The number behind a serial, or 0 if it is invalid. Older links and messages contain the number itself. */
export function serialToNumber(serial: Serial): number {
  const sent = BigInt(serial);
  const number = Number(sent > first ? sent - first : sent);
  return Number.isSafeInteger(number) ? number : 0;
}

/** The number of a serial in a purchase request, whose fields may contain anything. 0 if it is invalid. */
export const parseSerialField = (word: unknown) => serialToNumber(serial(`${word}`) ?? "");

export const isSerial = (text: string) => /^13442\d{14}$/.test(text);

/** Writes serials as JSON numbers, as many services do, also in JSON within a text. */
export const withNumericSerials = (json: string) => json.replace(/(?<=\w\\*":)\\*"(13442\d{14})\\*"/g, "$1");
