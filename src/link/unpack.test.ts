import { encode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { toEntries } from "../base/read";
import { unpack } from "./unpack";

test.each<[number[], unknown]>([
  [
    [0x93, 0x01, 0xa1, 0x61, 0xc3],
    [1, "a", true],
  ],
  [[0x01, 0x02], 1],
  [[0xd1, 0x80, 0x00], -(2 ** 15)],
  [[0xd2, 0xff, 0xff, 0xff, 0xff], -1],
  [[0xcf, 255, 255, 255, 255, 255, 255, 255, 255], -1],
  [[0xd3, 0x80, 0, 0, 0, 0, 0, 0, 0], -(2 ** 63)],
  [[0xcf, 0, 31, 255, 255, 255, 255, 255, 255], Number.MAX_SAFE_INTEGER],
  [[0xcf, 18, 167, 142, 199, 51, 20, 128, 1], "1344200000000000001"],
  [[0xca, 0x3f, 0x80, 0, 0], 1],
  [[0x82, 0xa1, 0x6b, 0x01, 0xa1, 0x6b, 0x02], { k: 2 }],
  [[0xc4, 0x02, 0x0a, 0x0b], new Uint8Array([10, 11])],
  [[0xd4, 0x01, 0x02], null],
  [
    [0x93, 0xc7, 0x02, 0x05, 0x00, 0x00, 0xd5, 0x01, 0x02, 0x03, 0x07],
    [null, null, 7],
  ],
  [[0x141], 0x41],
])("%j", (bytes, value) => {
  expect(unpack(bytes)).toEqual(value);
});

test.each<[string, number[], string]>([
  ["nothing", [], "RangeError"],
  ["a text cut short", [0xa3, 0x61], "RangeError"],
  ["a key cut short", [0x81, 0xa3, 0x61], "RangeError"],
  ["more rows than bytes", [0xdd, 255, 255, 255, 255], "RangeError"],
  ["an extension cut short", [0xd8, 1, 2], "RangeError"],
  ["text that is no UTF-8", [0xa2, 0xc3, 0x28], "TypeError"],
  ["half a surrogate pair", [0xa3, 0xed, 0xa0, 0x80], "TypeError"],
  ["a nest without end", Array(200_000).fill(0x91), "RangeError"],
])("unpack fails for %s", (_, bytes, name) => {
  expect(() => unpack(bytes)).toThrow(expect.objectContaining({ name }));
});

test("toEntries gives keys that are numbers in the order in which they were sent", () => {
  const votes = unpack([0x83, 0xa1, 0x61, 0, 0xa1, 0x32, 1, 0, 2]);
  expect(votes).toEqual({ a: 0, 2: 1, 0: 2 });
  expect(toEntries(votes)).toEqual([
    ["a", 0],
    ["2", 1],
    ["0", 2],
  ]);
});

test("unpack reads what another library has encoded, and no key changes a prototype", () => {
  const room = {
    name: "深夜电台 🎧 Café",
    long: "欢迎来到".repeat(30),
    seats: [{ uid: 2 ** 40, 昵称: "阿柚", open: false, 7: -200.5 }, null],
  };
  expect(unpack(encode(room))).toEqual(room);
  const hostile = unpack(encode(JSON.parse('{"__proto__":{"admin":true}}'))) as { admin?: boolean };
  expect(hostile.admin).toBeUndefined();
});
