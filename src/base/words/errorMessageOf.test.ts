/*
 * Pins which errors keep their own message and which get a Chinese text in its place. The order of
 * the checks matters: a failed download of a module is also a `TypeError` whose message may
 * contain "fetch", so it must be recognised before the general cases for faults and lost
 * connections.
 */
import { expect, test, vi } from "vitest";
import { MissingPluginException, PlatformException } from "../../device/channel";
import { XhrError } from "../requests/XhrError";
import { errorMessageOf } from "./errorMessageOf";

test.each([
  [new Error("余额不足"), "余额不足"],
  [new XhrError("Conn"), "服务器连接失败"],
  [new MissingPluginException("wechat"), "这台手机上的应用还没有这项功能"],
  [new PlatformException("-3", "Sending to WeChat failed"), "出错了，请重试！"],
  [new DOMException("Permission denied", "NotAllowedError"), "网络连接异常，请重试"],
  [new DOMException("", "QuotaExceededError"), "手机存储空间不足"],
  [new TypeError("Failed to fetch"), "网络连接异常，请重试"],
  [new TypeError("Cannot read properties of undefined (reading 'uid')"), "出错了，请重试！"],
  [new ReferenceError("Screen is not defined"), "出错了，请重试！"],
  [new TypeError("Failed to fetch dynamically imported module: /assets/Screen.js"), "当前网络不可用，请重试"],
  [new TypeError("error loading dynamically imported module: /assets/Screen.js"), "当前网络不可用，请重试"],
  [new TypeError("Importing a module script failed."), "当前网络不可用，请重试"],
  [new Error("Unable to preload CSS for /assets/Screen.css"), "当前网络不可用，请重试"],
])("errorMessageOf %s is %s", (error, words) => {
  // Each replaced error is logged with `console.warn`, which would fill the test output.
  vi.spyOn(console, "warn").mockImplementation(() => {});
  expect(errorMessageOf(error)).toBe(words);
});
