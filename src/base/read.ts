import { quoteLongNumbers } from "../../wire/quoteLongNumbers";
import type { Untrusted, UntrustedFields } from "../../wire/replies";
import { type Serial, serial } from "../../wire/requestSchema";

/** Lenient readers for data from the network or the disk. They return the default for unreadable data. */

/** Excludes serials, which are too long for a number. `toSerial` reads them. */
type Short<T> = T extends Untrusted<infer Value> ? (Value extends Serial ? never : T) : T;

export function toInt<T>(value: Short<T>, otherwise = 0): number {
  if (typeof value === "number" && Number.isFinite(value)) return Math.trunc(value);
  if (typeof value === "bigint") return Number(value);
  return typeof value === "string" && /^\s*[+-]?\d+(\.0+)?\s*$/.test(value) ? Number(value) : otherwise;
}

/** Reads a serial. Empty for a number too large for JavaScript, which has been rounded to another one. */
export const toSerial = (value: unknown): Serial =>
  (typeof value === "string" || Number.isSafeInteger(value) ? serial(`${value}`) : undefined) ?? "";

export function toDouble(value: unknown, otherwise = 0): number {
  if (typeof value === "number" && Number.isFinite(value)) return value;
  if (typeof value !== "string" || !value.trim()) return otherwise;
  const number = Number(value);
  return Number.isFinite(number) ? number : otherwise;
}

/** Characters to remove: bidi marks, lone surrogates, which no URL can hold, and a letter's fourth and later accents. */
const unfit = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069\p{Surrogate}]|\p{Mn}(?<=\p{Mn}{4})/gu;

export function toText(value: unknown, otherwise = ""): string {
  if (typeof value === "string") return value.replace(unfit, "");
  return typeof value === "number" || typeof value === "bigint" ? `${value}` : otherwise;
}

/** Reads a flag. The service sends true as 1, "1" or true. */
export const toBool = (value: unknown): boolean => value === true || value === "true" || toInt(value) > 0;

export function toObject<T>(value: Untrusted<T> | undefined): UntrustedFields<Extract<T, object>>;
export function toObject(value: unknown): Record<string, unknown>;
export function toObject(value: unknown) {
  const map = (typeof value === "object" && value && !Array.isArray(value) ? value : {}) as Record<string, unknown>;
  for (const name in map) if (map[name] === null) map[name] = undefined; // some services send null for missing fields
  return map;
}

/** Where a map from a socket stores the order of its keys, as JavaScript sorts those that are numbers. */
export const keyOrder = Symbol("order of keys");

/** The entries of a map, in the order in which they were sent. */
export function toEntries(value: unknown): [key: string, value: unknown][] {
  const map: Record<string | symbol, unknown> = toObject(value);
  const keys = (map[keyOrder] as string[] | undefined) ?? Object.keys(map);
  return [...new Set(keys)].map((key) => [key, map[key]]);
}

export const toList = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/** Reads one of the known values. Returns `otherwise` for an unknown one. */
export function oneOf<const Word>(words: readonly Word[], sent: unknown): Word | undefined;
export function oneOf<const Word>(words: readonly Word[], sent: unknown, otherwise: NoInfer<Word>): Word;
export function oneOf(words: readonly unknown[], sent: unknown, otherwise?: unknown) {
  return words.includes(sent) ? sent : otherwise;
}

type ItemOf<T> = T extends readonly (infer Item)[] ? Item : never;

/** Reads a list. Items that cannot be read are skipped. */
export function toItems<T, Item>(
  value: Untrusted<T> | undefined,
  read: (item: UntrustedFields<ItemOf<T>>) => Item | undefined,
): Item[];
export function toItems<Item>(value: unknown, read: (item: Record<string, unknown>) => Item | undefined): Item[];
export function toItems<Item>(value: unknown, read: (item: never) => Item | undefined): Item[] {
  return toList(value).flatMap((item) => {
    try {
      const known = read(toObject(item) as never);
      return known === undefined ? [] : [known];
    } catch (error) {
      console.warn("An item that cannot be read", error);
      return [];
    }
  });
}

/** Parses JSON; undefined if it is invalid. Long numbers become texts, for `toSerial`. */
export function fromJson(text: string | undefined): unknown {
  try {
    return text ? JSON.parse(quoteLongNumbers(text)) : undefined;
  } catch {
    return undefined;
  }
}
