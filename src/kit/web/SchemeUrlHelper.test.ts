/*
 * Checks which links give a profile's path and which give "", with signatures computed by Node
 * instead of the app's own md5.
 */
import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import { deployment } from "../../base/deployment";
import { SchemeUrlHelper } from "./SchemeUrlHelper";

/**
 * The prefix has to equal `deployment.linkSalt`, or the valid links would be refused.
 */
const sign = (text: string) => createHash("md5").update(`quorin-link-sign${text}`).digest("hex").slice(0, 8);

deployment.linkSchemes = ["moon"];

// Fields are signed in the order of their names, so `from` precedes `uid` whatever their order in
// the link.
test.each([
  [`moon://open/image?uid=5&sign=${sign("uid=5")}`, "/image/5"],
  [`quorin://open/image?uid=123&from=share&sign=${sign("from=share&uid=123")}`, "/image/123"],
  [`quorin:/image?sign=${sign("uid=0123")}&uid=0123`, "/image/0123"],
  [`quorin://open/image?uid=124&from=share&sign=${sign("from=share&uid=123")}`, ""],
  [`quorin://open/image?uid=123&sign=${sign("uid=123").toUpperCase()}0`, ""],
  [`quorin://open/images?uid=123&sign=${sign("uid=123")}`, ""],
  ["quorin", ""],
  ["https://pc.quorin.localhost/image?uid=123", ""],
])("%s leads to '%s'", (url, path) => {
  expect(SchemeUrlHelper.checkSchemeUrlAndGo(url)).toBe(path);
});
