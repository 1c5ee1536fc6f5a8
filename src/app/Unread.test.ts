import { expect, test, vi } from "vitest";
import { eventCenter } from "../base/events";
import { Badge } from "../base/phone/Badge";
import { Unread } from "./Unread";

let waiting = 0;
vi.mock("../link/im/Im", () => ({ Im: { getTotalUnreadCount: async () => waiting } }));

test("the icon hears the count whenever the line comes back, also that nothing waits, and when all is read", async () => {
  const badge = vi.spyOn(Badge, "setBadge").mockResolvedValue(true);
  new Unread(new AbortController().signal);
  for (const times of [1, 2]) {
    eventCenter.emit("im.conn.changed", "connected");
    await vi.waitFor(() => expect(badge.mock.calls).toEqual(Array(times).fill([0])));
  }
  waiting = 3;
  eventCenter.emit("im.unread.clearall", 0);
  await vi.waitFor(() => expect(badge).toHaveBeenLastCalledWith(3));
});
