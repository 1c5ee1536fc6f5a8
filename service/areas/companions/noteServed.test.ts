import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { shiftClock } from "../../world/clock";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { sharedRoomState } from "../room/state";
import { enterRoom } from "../room/visits";
import { endDispatch, sendDispatch } from "./dispatch";
import { servicesFor, skillCategories } from "./services";

test("an order room shows the number and duration of this week's orders", () => {
  const [host, boss] = [accounts.create(), accounts.create()];
  const room = rooms.create(host, { types: "order", paier: 1 });
  for (const [who, position] of [[host, 0] as const, [boss, 8] as const]) {
    enterRoom(room, who);
    joinMic(room, host, position, who);
  }
  const service = servicesFor(skillCategories[0]?.data[0]?.cid ?? 0)[0]?.cid ?? 0;
  const told = () => {
    const { o_num, o_duration } = sharedRoomState(room).config;
    return [o_num, Math.round(o_duration / 60)];
  };
  const weekday = (new Date(Date.now() + 8 * 3_600_000).getUTCDay() + 6) % 7;
  shiftClock((7 - weekday) * 86_400_000); // keeps the test within one week
  for (const minutes of [2, 4]) {
    sendDispatch(room, host, { boss: boss.uid, service, push: [service], sex: 0, description: "" });
    shiftClock(minutes * 60_000);
    endDispatch(room);
  }
  expect(told()).toEqual([2, 6]);
  shiftClock(7 * 86_400_000);
  expect(told()).toEqual([0, 0]);
});
