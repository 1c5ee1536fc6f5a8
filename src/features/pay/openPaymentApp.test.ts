import { beforeEach, expect, test, vi } from "vitest";
import type { Push } from "../../../wire/pushes";
import { eventCenter } from "../../base/events";
import { PlatformException, registerNative } from "../../device/channel";
import { openPaymentApp, PaymentPageError } from "./openPaymentApp";

/** Sends an event of the phone's native side, which has one listener. */
let tell = (_: object) => {};
let pageLeadsTo = "";
let trouble = {};
const goOn = () => {
  tell({ method: "onUrlChanged", url: pageLeadsTo });
  tell({ method: "onError", code: "-999", ...trouble });
};
const launch = vi.fn();
const close = vi.fn();
const openApp = vi.fn();
registerNative("pay.webview", { methods: { launch, close }, listen: (listener) => void (tell = listener) });
registerNative("url_launcher", { methods: { launch: openApp, canLaunch: () => false } });

const life = () => new AbortController().signal;
const visit = (onOpened = () => {}) => openPaymentApp({ token: "a%2Bb", way: "ali", payment: { id: "7" }, onOpened }, life());
const paid = () => eventCenter.emit("Websocket.Event.Message", { name: "pay.complete", data: { pid: 7 } } as unknown as Push);

beforeEach(() => {
  vi.resetAllMocks();
  launch.mockImplementation(goOn);
  pageLeadsTo = "";
  trouble = {};
});

test("a phone app opens the payment app that its hidden page leads to", async () => {
  pageLeadsTo = "alipays://pay?order=7";
  await visit(() => queueMicrotask(paid));
  expect(launch).toHaveBeenCalledWith(expect.objectContaining({ url: expect.stringContaining("token=a%2Bb&way"), hidden: true }));
  expect(openApp).toHaveBeenCalledWith({ url: pageLeadsTo });
  expect(close).toHaveBeenCalled();

  pageLeadsTo = "weixin://pay";
  await expect(visit()).rejects.toThrow("可能你未安装微信");

  pageLeadsTo = "";
  trouble = { code: "-1009", message: "没有网络" };
  await expect(visit()).rejects.toThrow("没有网络");
});

test("a payment that ends before any payment app has opened is no failure", async () => {
  launch.mockImplementation(() => queueMicrotask(paid));
  await visit();
  expect(openApp).not.toHaveBeenCalled();
});

test("a browser's window opens the payment app by itself, unless the window was blocked", async () => {
  launch.mockReturnValueOnce(true);
  await visit(() => queueMicrotask(paid));
  expect(openApp).not.toHaveBeenCalled();

  launch.mockImplementationOnce(() => {
    throw new PlatformException("blocked");
  });
  await expect(visit()).rejects.toThrow(PaymentPageError);
});
