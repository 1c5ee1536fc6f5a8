/*
 * Checks that over https the token may go to the service's API host, but neither to its log host
 * nor to a foreign one.
 */
import { expect, test } from "vitest";
import { System } from "../phone/System";
import { mayCarryToken } from "./token";

test.each([
  ["https://api.quorin.localhost/account", true],
  ["https://log.quorin.localhost/qz", false],
  ["https://elsewhere.example/account", false],
])("over https a request to %s may carry the token: %s", (url, may) => {
  System.userHttps = true;
  System.useCustomPort = false;
  expect(mayCarryToken(url)).toBe(may);
});
