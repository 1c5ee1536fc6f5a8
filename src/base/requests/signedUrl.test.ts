/*
 * Checks a signed URL against a fixed digest, with the device, package and salt set beforehand, as
 * they enter the signature.
 */
import { expect, test } from "vitest";
import { registerNative } from "../../device/channel";
import { deployment } from "../deployment";
import { Constant } from "../phone/Constant";
import { DeviceInfo } from "../phone/DeviceInfo";
import { signedUrl } from "./signedUrl";

test("signedUrl signs the raw values in sorted order, encodes them, and counts the requests", async () => {
  registerNative("device_info", { methods: { getDeviceInfo: () => ({ model: "A B" }) } });
  Constant.packageName = "com.example.app";
  deployment.signSalt = "0123456789a";
  await DeviceInfo.init();
  // The model is signed as `A B` but sent as `A%20B`, and the milliseconds are cut off.
  expect(signedUrl("https://api.example/room/found?v=1", 1700000000999)).toBe(
    "https://api.example/room/found?v=1&package=com.example.app&_ipv=1&_platform=android&_index=1&_model=A%20B" +
      "&_timestamp=1700000000&_sign=79069687d025164ac9a67da90aebe5a5",
  );
  // The counter lives in the module, so this must be the second call.
  expect(signedUrl("https://api.example/")).toMatch(/^https:\/\/api\.example\/\?package=.*&_index=2&/);
});
