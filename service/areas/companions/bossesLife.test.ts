import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { simulatedPeople } from "../../world/simulatedPeople";
import { submitRoomLine } from "../room/chat";
import { seatOf } from "../room/Room";
import { rooms } from "../room/rooms";
import { joinMic } from "../room/seats";
import { enterRoom } from "../room/visits";
import { dispatchIn } from "./dispatch";
import "./bossesLife";
import "./companionsLife";

test.each([
  ["names a game", "想找人带我女朋友打王者", 6, [23], 0],
  ["names a game and a sex", "我是一个男生，想要女生陪我打王者", 6, [23], 2],
  ["refuses men", "王者，不要男的", 6, [23], 2],
  ["writes nothing", "", 60, expect.arrayContaining([23, 73]), 0],
])("the host of a simulated room dispatches an order for a real boss who %s", async (_, words, seconds, push, sex) => {
  const host = simulatedPeople.find(({ uid }) => !rooms.of(uid)) ?? accounts.create({ simulated: true });
  const room = rooms.create(host, { types: "order", mode: "lock", reception: 1, paier: 1, seats: 8 });
  const boss = accounts.create({ name: "老板" });
  for (const who of [host, boss]) enterRoom(room, who);
  joinMic(room, host, 0);
  joinMic(room, host, 7, boss);
  await runBotsFor(4000);
  expect(dispatchIn(room)).toBeUndefined();
  if (words) submitRoomLine(room, boss, words);
  await runBotsFor(1000 * seconds);
  expect(dispatchIn(room)).toMatchObject({ boss: boss.uid, push, sex });
  await runBotsFor(20_000);
  const came = [...room.visitors.values()].filter(({ who }) => who !== host && who !== boss);
  expect(came.some(({ who }) => seatOf(room, who.uid))).toBe(true);
  if (sex) expect(new Set(came.map(({ who }) => who.sex))).toEqual(new Set([sex]));
});
