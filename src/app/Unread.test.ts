/*
 * Checks which numbers Unread passes on to the icon's badge, with a variable in place of the count
 * that the message link would give.
 */
import { expect, test, vi } from "vitest";
import { eventCenter } from "../base/events";
import { Badge } from "../base/phone/Badge";
import { Config } from "../base/phone/Config";
import { Session } from "../base/session/Session";
import { Unread } from "./Unread";

let waiting = 0;
vi.mock("../link/im/Im", () => ({ Im: { getTotalUnreadCount: async () => waiting } }));

await Config.init();

test("the app icon gets the unread count after each reconnect, also a 0, and after all is read", async () => {
  const badge = vi.spyOn(Badge, "setBadge").mockResolvedValue(true);
  await Session.setValues({ uid: 5, token: "t" });
  const unread = new Unread(new AbortController().signal);
  // The second round expects another call although the count is still 0, since load hands on an
  // unchanged number too.
  for (const times of [1, 2]) {
    eventCenter.emit("im.conn.changed", "connected");
    await vi.waitFor(() => expect(badge.mock.calls).toEqual(Array(times).fill([0])));
  }
  waiting = 3;
  eventCenter.emit("im.unread.clearall", 0);
  await vi.waitFor(() => expect(badge).toHaveBeenLastCalledWith(3));

  Session.logout(); // the icon may still show the count of the last account
  // Without a uid, load sets 0 and does not ask Im, so the 3 still waiting there plays no part.
  await unread.load();
  expect(badge).toHaveBeenLastCalledWith(0);
});
