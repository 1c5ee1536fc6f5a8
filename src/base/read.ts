import { quoteLongNumbers } from "../../wire/quoteLongNumbers";
import type { Untrusted, UntrustedFields } from "../../wire/replies";
import { type Serial, serial } from "../../wire/requestSchema";

/** Lenient readers for whatever comes over the wire or out of the store: what cannot be read gives the default. */

/** What may be rounded. `toSerial` reads the others. */
type Short<T> = T extends Untrusted<infer Value> ? (Value extends Serial ? never : T) : T;

export function toInt<T>(value: Short<T>, otherwise = 0): number {
  if (typeof value === "number" && Number.isFinite(value)) return Math.trunc(value);
  if (typeof value === "bigint") return Number(value);
  return typeof value === "string" && /^\s*[+-]?\d+\s*$/.test(value) ? Number(value) : otherwise;
}

/** A number beyond those that a browser can hold has been rounded to another one's: better none. */
export const toSerial = (value: unknown): Serial =>
  (typeof value === "string" || Number.isSafeInteger(value) ? serial(`${value}`) : undefined) ?? "";

export function toDouble(value: unknown, otherwise = 0): number {
  if (typeof value === "number" && Number.isFinite(value)) return value;
  if (typeof value !== "string" || !value.trim()) return otherwise;
  const number = Number(value);
  return Number.isFinite(number) ? number : otherwise;
}

/**
 * Marks that would turn the text behind somebody's name, halves of characters, which no address can hold,
 * and more marks on a letter than a living language has: they would lie over the lines above it.
 */
const unfit = /[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069\p{Surrogate}]|\p{Mn}(?<=\p{Mn}{4})/gu;

export function toText(value: unknown, otherwise = ""): string {
  if (typeof value === "string") return value.replace(unfit, "");
  return typeof value === "number" || typeof value === "bigint" ? `${value}` : otherwise;
}

/** 1, "1" and true: the service writes truth in all three ways. */
export const toBool = (value: unknown): boolean => value === true || value === "true" || toInt(value) > 0;

export function toObject<T>(value: Untrusted<T> | undefined): UntrustedFields<Extract<T, object>>;
export function toObject(value: unknown): Record<string, unknown>;
export function toObject(value: unknown) {
  const map = (typeof value === "object" && value && !Array.isArray(value) ? value : {}) as Record<string, unknown>;
  for (const name in map) if (map[name] === null) map[name] = undefined; // some services send that for what others leave out
  return map;
}

/** Where a map from a socket notes the order of its keys, if some are numbers: an object sorts those. */
export const keyOrder = Symbol("order of keys");

/** What a map holds, in the order in which it was sent. */
export function toEntries(value: unknown): [key: string, value: unknown][] {
  const map: Record<string | symbol, unknown> = toObject(value);
  const keys = (map[keyOrder] as string[] | undefined) ?? Object.keys(map);
  return [...new Set(keys)].map((key) => [key, map[key]]);
}

export const toList = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/** One of the words that the other side may send. An unknown one gives `otherwise`, which is one of them too. */
export function oneOf<const Word>(words: readonly Word[], sent: unknown): Word | undefined;
export function oneOf<const Word>(words: readonly Word[], sent: unknown, otherwise: NoInfer<Word>): Word;
export function oneOf(words: readonly unknown[], sent: unknown, otherwise?: unknown) {
  return words.includes(sent) ? sent : otherwise;
}

type ItemOf<T> = T extends readonly (infer Item)[] ? Item : never;

/** Reads item by item, so that one that cannot be read does not take the others with it. */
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

/** Long numbers come as texts, for `toSerial`. Undefined for text that is no JSON. */
export function fromJson(text: string | undefined): unknown {
  try {
    return text ? JSON.parse(quoteLongNumbers(text)) : undefined;
  } catch {
    return undefined;
  }
}
