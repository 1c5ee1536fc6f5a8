import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import { pack } from "./pack";

test("half a character leaves as one sign that cannot be read, and whatever stands beside it is whole", () => {
  const frame = { "\ud83d": "猜不到😂\ud83d", list: ["\udc4f", 1.5, null], none: undefined };
  expect(decode(pack(frame))).toEqual({ "\ufffd": "猜不到😂\ufffd", list: ["\ufffd", 1.5, null] });
});
