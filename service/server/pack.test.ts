import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { numberToSerial } from "../world/serials";
import { pack } from "./pack";
import { keepToContract } from "./plain";

test("half of a surrogate pair is replaced, and the text around it stays", () => {
  const frame = { "\ud83d": "猜不到😂\ud83d", list: ["\udc4f", 1.5, null], none: undefined };
  expect(decode(pack(frame))).toEqual({ "\ufffd": "猜不到😂\ufffd", list: ["\ufffd", 1.5, null] });
});

test("under the bare contract serials are sent as numbers, also in JSON within a text", () => {
  keepToContract();
  const line = { messageId: numberToSerial(7) };
  const sent = decode(pack([line, JSON.stringify(line)]), { useBigInt64: true });
  expect(sent).toEqual([{ messageId: 1344200000000000007n }, '{"messageId":1344200000000000007}']);
});
