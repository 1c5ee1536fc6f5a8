/*
 * Runs the worker's script with a fake `clients` and `addEventListener`, then sends it a tap on a
 * notification that the client's own code has shown. This checks that both sides agree on the tag.
 */
import { readFileSync } from "node:fs";
import { expect, test, vi } from "vitest";
import { MethodChannel } from "../src/device/channel";
import { registerNotifications } from "../src/device/notifications";

test.each([
  ["the first device", "", ["/?device=2", "/room/7"], "/room/7"],
  ["another device", ".2", ["/", "/room/7?device=2"], "/room/7?device=2"],
  ["the first device, which is closed", "", ["/?device=2"], "new /"],
  ["another device, which is closed", ".2", ["/"], "new /?device=2"],
])("a tap on a notification opens %s", async (_, slotSuffix, open, shown) => {
  // Shared by both sides: `showNotification` writes the tag here, and the worker reads it on the
  // tap.
  const notification = { tag: "", close() {} };
  const showNotification = (_: string, { tag }: NotificationOptions) => Object.assign(notification, { tag });
  vi.stubGlobal("navigator", { serviceWorker: { getRegistration: async () => ({ showNotification }) } });
  registerNotifications(slotSuffix);
  await new MethodChannel("local_notifications").invokeMethod("show", { id: 5, title: "阿柚", body: "在吗", payload: "" });

  let result = "";
  const pages = open.map((path) => ({ url: `https://api.quorin.localhost${path}`, focus: () => (result = path) }));
  const clients = { matchAll: async () => pages, openWindow: (path: string) => (result = `new ${path}`) };
  const listeners = new Map<string, (event: object) => void>();
  // Unbound, `set` would lose its map and throw.
  const addEventListener = listeners.set.bind(listeners);
  // The parameters hide the globals of the same names. `build` may be undefined, as only functions
  // unused here read it.
  new Function("addEventListener", "clients", readFileSync("tools/serviceWorker.js", "utf8"))(addEventListener, clients);
  // Waits for the promise that the worker passes to `waitUntil`.
  await new Promise((waitUntil) => listeners.get("notificationclick")?.({ notification, waitUntil }));
  expect(result).toBe(shown);
});
