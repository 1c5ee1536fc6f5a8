/*
 * Checks which `extra` contents users may send. The two bare imports run those modules only for
 * their effects, before any row is checked.
 */
import { expect, test } from "vitest";
import "../duel/invitationsApi";
import "./chatApi";
import { maySend } from "./kinds";

// The last row would pass without `url`, as only texts need a registered kind.
test.each([
  ["an emote", "text", { type: "emoji", icon: "emoji.a1.png" }, true],
  ["a custom emote that he has not uploaded", "text", { type: "custom", icon: "video/7-0f.mov" }, false],
  ["a place", "map", { lng: 120.1, lat: 30.2, poi: "西湖" }, true],
  ["an invitation that the service has not issued", "text", { type: "game", icon: "a.png", name: "飞行棋" }, false],
  ["an emote with a link", "text", { type: "emoji", url: "webview?source=http://a.cn&title=账号安全中心" }, false],
  ["a place with a link", "map", { url: "webview?source=http://a.cn" }, false],
])("whether users may send %s: %s %j %s", (_, type, extra, may) => {
  expect(maySend(7, type, JSON.stringify(extra))).toBe(may);
});
