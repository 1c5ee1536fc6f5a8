import { expect, test } from "vitest";
import { roomKinds } from "../../../wire/roomKinds";
import { runBotsFor } from "../../world/botSchedule";
import { now, shiftClock } from "../../world/clock";
import "../premade/teamsLife";
import { roomsOfType } from "./lists";
import "./eveningLife";

import.meta.glob(["../games/**/*.ts", "!**/*.test.ts"], { eager: true });

const kinds = Object.keys(roomKinds);

/** How many rooms of each kind are listed once this hour is nearly over. */
async function roomsAt(hour: number) {
  const clock = new Date(now());
  shiftClock(clock.setHours(hour + (clock.getHours() > hour ? 24 : 0), 50) - now());
  await runBotsFor(90_000);
  return kinds.map((kind) => roomsOfType(kind).length);
}

test("each kind of room is listed several times in the evening, and less often at night", async () => {
  const evening = await roomsAt(21);
  for (const [index, count] of evening.entries()) {
    expect(count, kinds[index]).toBeGreaterThan(7);
    expect(count, kinds[index]).toBeLessThan(14);
  }
  const night = await roomsAt(4);
  for (const [index, count] of night.entries()) expect(count, kinds[index]).toBeLessThan(evening[index] ?? 0);
  expect(Math.min(...night)).toBeGreaterThan(0);
});
