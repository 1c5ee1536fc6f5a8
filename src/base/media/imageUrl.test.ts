/*
 * Checks how a picture's path becomes a URL, first for pictures in general and then for those
 * another user chose. Each row pairs an input with the exact URL expected.
 */
import { expect, test } from "vitest";
import { deployment } from "../deployment";
import { imageUrl, trustedImageUrl } from "./imageUrl";

const storage = "http://api.quorin.localhost:8080/storage";

// Parts that are empty or only dots are dropped and the rest is percent-encoded, so
// "../account/sync?uid=7#" stays a path inside the storage.
test.each([
  ["face/7.webp", `${storage}/face/7.webp!head150`],
  ["http://wx.example/7?a=1", "http://wx.example/7?a=1"],
  ["", ""],
  // names chosen by other users
  ["../account/sync?uid=7#", `${storage}/account/sync%3Fuid%3D7%23!head150`],
  ["javascript:alert(1)", `${storage}/javascript%3Aalert(1)!head150`],
  ["//elsewhere.test/a.png", `${storage}/elsewhere.test/a.png!head150`],
])("the URL of the picture %s is %s", (path, address) => {
  expect(imageUrl(path, "!head150")).toBe(address);
});

test.each([
  ["face/7.webp", `${storage}/face/7.webp`],
  [`${storage}/face/7.webp`, `${storage}/face/7.webp`],
  ["http://elsewhere.test/7.webp", ""],
  ["https://a.faces.test/7.webp", "https://a.faces.test/7.webp"],
  ["http://store.test/ours/7.webp", "http://store.test/ours/7.webp"],
  ["https://store.test/theirs/7.webp", ""],
])("the URL of the picture %s, chosen by another user, is '%s'", (path, address) => {
  Object.assign(deployment, { pictureHosts: ["faces.test"], storageAddress: "https://store.test/ours" });
  expect(trustedImageUrl(path)).toBe(address);
});
