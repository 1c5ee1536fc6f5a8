import { quoteLongNumbers } from "../../wire/quoteLongNumbers";

/** The texts and numbers in a JSON object that somebody wrote. What lies deeper would break whoever counts, compares or prints it. */
export function parseFlatJson(json: string): Record<string, unknown> {
  const given: unknown = JSON.parse(quoteLongNumbers(json));
  const entries = typeof given === "object" && given ? Object.entries(given) : [];
  return Object.fromEntries(entries.filter(([, value]) => typeof value !== "object"));
}
