import { quoteLongNumbers } from "../../wire/quoteLongNumbers";

/**
 * The plain values of a JSON object from a user. Nested ones are left out: code that counts, compares or prints the values
 * would fail on them.
 */
export function parseFlatJson(json: string): Record<string, unknown> {
  const given: unknown = JSON.parse(quoteLongNumbers(json));
  const entries = typeof given === "object" && given ? Object.entries(given) : [];
  return Object.fromEntries(entries.filter(([, value]) => typeof value !== "object"));
}
