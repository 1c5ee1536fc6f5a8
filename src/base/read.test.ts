/*
 * Feeds the lenient readers malformed, rounded and missing values, and expects a default instead
 * of an exception. Some checks concern types only: under an expect-error directive, the type check
 * fails as soon as the next line becomes valid, while the test run merely executes that line.
 */
import { expect, test, vi } from "vitest";
import type { Nothing, Untrusted } from "../../wire/replies";
import type { Serial } from "../../wire/requestSchema";
import { fromJson, oneOf, toDouble, toInt, toItems, toObject, toSerial, toText } from "./read";

// A text with a real fraction is no integer, so "3.9" gives 0, while "3000.00" passes and the
// number -3.9 is cut to -3. The array [5] needs the type check, because Number([5]) would be 5.
test.each([
  ["12", 12, 12],
  ["12a", 0, 0],
  ["3.9", 0, 3.9],
  ["3000.00", 3000, 3000],
  [-3.9, -3, -3.9],
  ["-7", -7, -7],
  ["", 0, 0],
  [true, 0, 0],
  [[5], 0, 0],
  [null, 0, 0],
])("reads %o as a number", (value, int, double) => {
  expect([toInt(value), toDouble(value)]).toEqual([int, double]);
});

// 2 ** 60 is a whole number but no safe integer, so it is refused before its digits are looked at.
// The same digits are fine as a text, which cannot have been rounded.
test.each([
  [7, "7"],
  ["1344200000000000001", "1344200000000000001"],
  [0, ""],
  ["0", ""],
  ["007", ""],
  [2 ** 60, ""],
  ["12345678901234567890", ""],
  [null, ""],
  [[7], ""],
])("reads %o as the serial %o", (value, serial) => {
  expect(toSerial(value)).toBe(serial);
});

test("a serial cannot be read as a number", () => {
  const order = { id: "1344200000000000001" } as unknown as Untrusted<{ id: Serial }>;
  // @ts-expect-error: a serial is no number
  toInt(toObject(order).id);
  expect(toSerial(toObject(order).id)).toBe("1344200000000000001");
});

test("a long number in JSON keeps all its digits, and one inside a text stays as it is", () => {
  const inner = '{"id": 1344200000000000001}';
  // The id is above 2 ** 53, so a plain parse would round it. The inner text has escaped quotes,
  // which must not be taken for its end, or else its id would be quoted too.
  const json = `{"id": 1344200000000000001, "rate": 1234567890123456.5, "extra": ${JSON.stringify(inner)}}`;
  expect(fromJson(json)).toEqual({ id: "1344200000000000001", rate: 1234567890123456.5, extra: inner });
});

test("toText removes marks that reverse later text, and accents that would cover other lines", () => {
  expect(toText("小明\u202e\u200f 3")).toBe("小明 3");
  // The pattern looks back at the original text, so it matches from the fourth accent on: 16 of
  // the 19 go.
  expect(toText(`e${"\u0301".repeat(19)}`)).toBe(`e${"\u0301".repeat(3)}`);
});

test("a field that is null counts as missing, and gets its default", () => {
  const read = ({ state, level = 3 }: Record<string, unknown>) => [state === undefined, level];
  expect(toItems([{ state: null, level: null }], read)).toEqual([[true, 3]]);
  expect(toItems([{ state: 0, level: 0 }], read)).toEqual([[false, 0]]);
});

test("an item that cannot be read is skipped, and the others stay in the list", () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  const read = ({ name }: Record<string, unknown>) => (name as string).toUpperCase();
  // The null item is read as an empty object, so its name is undefined and the reader throws, as
  // it does for 5. These are the two warnings counted below.
  expect(toItems([{ name: "a" }, null, { name: 5 }, { name: "b" }], read)).toEqual(["A", "B"]);
  expect(toItems({ name: "a" }, read)).toEqual([]);
  // Returning undefined skips an item without a warning. A result that is itself a list stays one
  // item, because only the wrapper around it is flattened.
  expect(toItems([{ name: "a" }, {}], ({ name }) => (name ? [name, 1] : undefined))).toEqual([["a", 1]]);
  expect(warn).toHaveBeenCalledTimes(2);
  warn.mockRestore();
});

test("only declared fields can be read, also from a reply that has two forms", () => {
  const rows = [{ uid: 7 }] as unknown as Untrusted<{ uid: number }[] | Nothing>;
  expect(toItems(rows, ({ uid }) => toInt(uid))).toEqual([7]);
  // @ts-expect-error: `id` is not declared
  expect(toItems(rows, ({ id }) => toInt(id))).toEqual([0]);
  // @ts-expect-error: `id` is not declared here either
  expect(toObject({} as Untrusted<{ uid: number } | Nothing>).id).toBeUndefined();
});

test("oneOf gives the default for an unknown value, and the default must be a known one", () => {
  const words = ["title", "package"] as const;
  expect([oneOf(words, "title"), oneOf(words, "tilte"), oneOf(words, 1, "package")]).toEqual(["title", undefined, "package"]);
  // @ts-expect-error: the default is no known value
  oneOf(words, "title", "tilte");
  // @ts-expect-error: the result may be undefined
  const sure: "title" | "package" = oneOf(words, "tilte");
  expect(sure).toBeUndefined();
});
