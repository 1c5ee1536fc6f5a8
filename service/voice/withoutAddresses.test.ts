/*
 * Expects the same description whether a candidate line stands in the middle or at the end.
 */
import { expect, test } from "vitest";
import { withoutAddresses } from "./withoutAddresses";

const address = "a=candidate:1 1 udp 2130706431 192.0.2.1 9 typ host";

// In the third row U+2028 would stop a `.` in the pattern and leave the rest of the line.
test.each([
  ["in its place", `${address}\r\na=end-of-candidates\r\n`, ""],
  ["in the last row, which has no end", "", address],
  ["before a character that ends rows elsewhere", `${address} generation 0\u2028\r\n`, ""],
])("a client cannot direct the service at another machine: an address %s is removed", (_, inside, after) => {
  expect(withoutAddresses(`v=0\r\n${inside}a=mid:0\r\n${after}`)).toBe("v=0\r\na=mid:0\r\n");
});
