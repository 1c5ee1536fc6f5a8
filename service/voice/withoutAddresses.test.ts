import { expect, test } from "vitest";
import { withoutAddresses } from "./withoutAddresses";

const address = "a=candidate:1 1 udp 2130706431 192.0.2.1 9 typ host";

test.each([
  ["in its place", `${address}\r\na=end-of-candidates\r\n`, ""],
  ["in the last line, which does not end", "", address],
  ["before a sign that ends lines elsewhere", `${address} generation 0\u2028\r\n`, ""],
])("nobody aims the service at another machine: an address %s is left out", (_, inside, after) => {
  expect(withoutAddresses(`v=0\r\n${inside}a=mid:0\r\n${after}`)).toBe("v=0\r\na=mid:0\r\n");
});
