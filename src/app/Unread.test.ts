import { expect, test, vi } from "vitest";
import { eventCenter } from "../base/events";
import { Badge } from "../base/phone/Badge";
import { Unread } from "./Unread";

let waiting = 0;
vi.mock("../link/im/Im", () => ({ Im: { getTotalUnreadCount: async () => waiting } }));

test("the icon hears the count once after each start, also that nothing waits, and then whenever it changes", async () => {
  const badge = vi.spyOn(Badge, "setBadge").mockResolvedValue(true);
  const unread = new Unread(new AbortController().signal);
  await unread.load();
  await unread.load();
  waiting = 3;
  eventCenter.emit("im.unread.clearall", 0);
  await expect.poll(() => badge.mock.calls).toEqual([[0], [3]]);
});
