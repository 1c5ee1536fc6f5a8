import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { numberToSerial } from "../world/serials";
import { pack } from "./pack";
import { keepToContract } from "./plain";

test("half a character leaves as one sign that cannot be read, and whatever stands beside it is whole", () => {
  const frame = { "\ud83d": "猜不到😂\ud83d", list: ["\udc4f", 1.5, null], none: undefined };
  expect(decode(pack(frame))).toEqual({ "\ufffd": "猜不到😂\ufffd", list: ["\ufffd", 1.5, null] });
});

test("a company's service sends long numbers as such, also in the JSON of a line", () => {
  keepToContract();
  const line = { messageId: numberToSerial(7) };
  const sent = decode(pack([line, JSON.stringify(line)]), { useBigInt64: true });
  expect(sent).toEqual([{ messageId: 1344200000000000007n }, '{"messageId":1344200000000000007}']);
});
