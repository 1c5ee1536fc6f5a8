import { expect, test } from "vitest";
import type { ChatRoomData } from "../session/ChatRoomData";
import { readRoomConfig } from "../session/records";
import { formatAverageTime, hostName } from "./host";

const owner = { uid: 1, name: "阿柚" };
const guest = { uid: 2, name: "北岛" };

test.each([
  [{ reception: 1 }, guest, "接待: 北岛"],
  [{ reception: 1, types: "radio-defend" }, guest, "主持：北岛"],
  [{ reception: 1, types: "cp-love" }, guest, "接待: 北岛"],
  [{ reception: 1 }, { uid: 0, name: "" }, "接待"],
  [{}, guest, "北岛"],
  [{}, { uid: 0, name: "" }, ""],
])("a room %o with %o on the first seat names its host %s", (config, seat, name) => {
  const room = { config: readRoomConfig(config), positions: [seat], creator: owner, isEightPosition: false };
  expect(hostName(room as unknown as ChatRoomData)).toBe(name);
});

test("beside eight seats the owner is the host, not the user on the first seat", () => {
  const room = { config: readRoomConfig({ reception: 1 }), positions: [guest], creator: owner, isEightPosition: true };
  expect(hostName(room as unknown as ChatRoomData)).toBe("房主：阿柚");
});

test("without orders the average time is zero", () => {
  expect([formatAverageTime(0, 90), formatAverageTime(3, 200), formatAverageTime(1, 6000)]).toEqual(["00:00", "01:06", "100:00"]);
});
