/*
 * Checks what a link in a message and a web address open inside the app. Managers, the native
 * launcher and `stack.push` are replaced by recorders made with `note`, which add their name and
 * arguments to `opened`. Each test then compares that list with the one call it expects, or with
 * an empty list.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { registerManager } from "../../base/managers";
import { registerNative } from "../../device/channel";
import { stack } from "../../toolkit/stack";
import { openAppPage } from "./openWeb";
import { parseInAppLink } from "./parseInAppLink";

const opened: unknown[] = [];
const note =
  (name: string) =>
  (...args: unknown[]) =>
    void opened.push([name, ...args]);
registerManager("room", { followRoomLink: note("followRoomLink") as never });
registerManager("chat", { openUserChatScreen: note("openUserChatScreen") as never });
registerManager("fleet", { openFleetSettingScreen: note("openFleetSettingScreen") as never });
registerManager("vip", { show: note("show") as never });
registerNative("url_launcher", { methods: { launch: note("browser") } });
vi.spyOn(stack, "push").mockImplementation(async (name, args) => note(name)(args));
// Empties the array in place, as the recorders hold on to this very one.
beforeEach(() => void opened.splice(0));

// Names match in any case, the last of two equal parameters wins, so `rid=5&rid=6` gives 6, and a
// missing title becomes the default one. `constructor` opens nothing, as only own keys of the
// table count.
test.each([
  ["room?rid=123", ["followRoomLink", 123]],
  ["ChatRoomDisplay?rid=5&rid=6", ["followRoomLink", 6]],
  ["chatroom?rid=5", undefined],
  ["room", undefined],
  ["userchat?type=private&targetId=42", ["openUserChatScreen", { type: "private", targetId: 42, title: "" }]],
  ["userchat?type=friend&targetId=42", undefined],
  ["fleetsetting?groupId=8", ["openFleetSettingScreen", { groupId: 8, display: "browse" }]],
  ["VIP", ["show"]],
  ["constructor", undefined],
  [
    "webview?source=https%3A%2F%2Fa.cn%2F%3Fb%3D1&title=%E6%B4%BB%E5%8A%A8",
    ["/webview", { url: "https://a.cn/?b=1", title: "活动" }],
  ],
  ["webview?source=http://a.cn", ["/webview", { url: "http://a.cn", title: "网页" }]],
  ["webview?source=javascript:alert(1)", undefined],
  ["safari?source=https://a.cn", ["browser", { url: "https://a.cn" }]],
  ["safari?source=intent://a.cn", undefined],
  ["safari?source=%E0%A4%A", undefined],
])("%s opens %j", async (link, expected) => {
  parseInAppLink(link)?.();
  // Polls, so that a recorder reached only after a promise has settled still counts.
  await expect.poll(() => opened).toEqual(expected ? [expected] : []);
});

// The host decides, not the path: `/room/7` at `pc.` is a web page, and a host that merely begins
// like the app's is another site.
test.each([
  ["http://api.quorin.localhost:8080/room/7", true],
  ["https://api.old.quorin.localhost/room/7?from=notice", true], // the service's address before it moved
  ["https://pc.quorin.localhost/room/7", false],
  ["https://api.quorin.localhost.example/room/7", false],
  ["//room/7", false],
])("%s is a room of the app: %s", (url, isOurs) => {
  expect(openAppPage(url)).toBe(isOurs);
  expect(opened).toEqual(isOurs ? [["followRoomLink", 7]] : []);
});
