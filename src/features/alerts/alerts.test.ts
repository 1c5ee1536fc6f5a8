/*
 * Checks which messages raise a drop-down alert, with the session, the message lookup and the
 * alert itself replaced by spies. The first test calls `showMessageAlert` for one message. The
 * second emits events to the listeners that importing `./register` adds, and so covers the
 * batching too.
 */
import { expect, test, vi } from "vitest";
import { houseAccounts } from "../../../wire/houseAccounts";
import { eventCenter } from "../../base/events";
import { Util } from "../../base/phone/Util";
import { Session } from "../../base/session/Session";
import { DropDownAlert } from "../../kit/dialogs/DropDownAlert";
import { Im } from "../../link/im/Im";
import { showMessageAlert } from "./alerts";
import "./register";

test.each([
  ["a message", { type: "text", extra: "" }, 1],
  ["a call, which rings", { type: "text", extra: '{"type":"phone"}' }, 0],
  ["what the user did in a group himself", { type: "info", extra: '{"by":9}' }, 0],
  ["what another member did there", { type: "info", extra: '{"by":8}' }, 1],
  ["the response to an invitation, which shows a toast", { type: "info", extra: '{"type":"game.response","value":2}' }, 0],
])("an alert is shown only if it is needed, as for %s", async (_, content, alerts) => {
  // An inactive app would get a system notification instead, and the drop-down alert would never
  // be reached.
  vi.spyOn(Util, "isAppActive", "get").mockReturnValue(true);
  // Matches `"by":9` above, which makes that step the user's own, while `"by":8` is another
  // member's.
  vi.spyOn(Session, "uid", "get").mockReturnValue(9);
  vi.spyOn(Im, "getMessage").mockResolvedValue(content as never);
  const show = vi
    .spyOn(DropDownAlert, "show")
    .mockReset()
    .mockReturnValue(undefined as never);
  await showMessageAlert({ messageId: 1, left: 0, message: { conversationType: "private", targetId: "7" } });
  expect(show).toHaveBeenCalledTimes(alerts);
});

test.each([
  ["a message", {}, "服务已完成"],
  ["a call, which rings", { extra: '{"type":"phone"}' }, "「小北」已开始服务"],
])("of messages that arrive together, only the newest that needs an alert gets one; the last is %s", async (_, last, text) => {
  vi.spyOn(Util, "isAppActive", "get").mockReturnValue(true);
  vi.spyOn(Session, "isLogined", "get").mockReturnValue(true);
  const senderId = `${houseAccounts.orderNotices}`;
  const words = ["「小北」已接受邀约", "「小北」已开始服务", "服务已完成"];
  // Only message 2 takes on `last`. As a call it needs no alert, so the search goes back to
  // message 1.
  vi.spyOn(Im, "getMessage").mockImplementation(
    async (id) => ({ type: "text", senderId, content: words[id], ...(id === 2 && last) }) as never,
  );
  const show = vi.spyOn(DropDownAlert, "show").mockReset();
  // `left` runs 3, 2, 1, so no message here completes the batch. The command below, with `left:
  // 0`, does.
  for (const messageId of words.keys())
    eventCenter.emit("im.message.received", { messageId, left: 3 - messageId, message: { targetId: senderId } });
  eventCenter.emit("im.cmd", { name: "sync", data: {}, left: 0, message: {} });
  expect(show).not.toHaveBeenCalled();
  eventCenter.emit("im.conn.changed", "connected");
  await vi.waitFor(() => expect(show).toHaveBeenCalled());
  expect(show.mock.calls.map(([, , said]) => said)).toEqual([text]);
});
