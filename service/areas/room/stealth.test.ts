/*
 * Checks that a room's owner cannot notice a hidden visitor. `search` plays the same scene with
 * the user present or absent and collects every answer and push that the owner gets, and the test
 * expects both results to be equal. The imports without names are needed for what they register
 * when loaded, such as the routes in `seatsApi.ts`.
 */
import { decode } from "@msgpack/msgpack";
import { expect, test } from "vitest";
import type { RoomUpdate } from "../../../wire/room";
import { createTestUser } from "../../server/testClient";
import { shiftClock } from "../../world/clock";
import { quotePurchase } from "../pay/sales";
import "../gift/roomGifts";
import "../profile/profileApi";
import "./entryApi";
import "./listsApi";
import "./manageApi";
import "./rankingsApi";
import { rooms } from "./rooms";
import "./seatsApi";
import { joinQueue } from "./seats";
import { enterRoom } from "./visits";

/** Lets a room's owner search for a hidden duke in every way, and returns all that he learns. */
async function search(isThere: boolean, types: "normal" | "radio-defend") {
  const [host, duke] = [createTestUser({ name: "阿柚" }), createTestUser({ name: "安安", title: 3 })];
  const { uid } = duke.me;
  const room = rooms.create(host.me, { types });
  const { rid } = room.config;
  const told: unknown[] = [];
  enterRoom(room, host.me, (frame) => {
    const { name, data } = (decode(frame) as { content: { name?: string; data?: RoomUpdate } }).content;
    if (name) told.push([name, data?.config?.real ?? data, data?._options]);
  });
  shiftClock(1000);
  await expect.poll(() => told).toHaveLength(2); // the room's state, and the number of visitors
  // Hides him before he enters, so that his arrival is not announced either.
  await duke.ask("room/roomstealth", new URLSearchParams({ rid: `${rid}`, hide: "1" }));
  if (isThere) enterRoom(room, duke.me);

  const ask = async (path: string, fields: object = {}) => {
    const { success, msg, data } = await host.ask(path, new URLSearchParams({ rid: `${rid}`, uid: `${uid}`, ...fields }));
    return [path, success, msg, path === "profile/home" ? (data as { room?: object }).room : data];
  };
  const gift = (wish: object) => {
    try {
      // A quote and a refusal both count as something learned, so the error's text is returned
      // instead of thrown.
      return quotePurchase("package", host.me, { rid, uids: `${uid}`, giftId: 1, giftNum: 1, ...wish }).subject;
    } catch (error) {
      return (error as Error).message;
    }
  };
  const learned = [
    gift({}),
    gift({ defend: 1 }),
    await ask("profile/home"),
    await ask("room/online"),
    await ask("room/top", { tp: "vip" }),
    await ask("room/joinMic", { position: 1 }),
    await ask("room/leavelMic"),
    await ask("room/setAdmin", { op: "add" }),
    await ask("room/kickout", { time: 600 }),
  ];
  // News of the visitor count waits 300 ms on this clock. Moving it on brings out any late push
  // that would give the user away.
  shiftClock(1000);
  await new Promise((done) => setTimeout(done)); // lets timers run that are due
  // Each run creates new accounts, so their numbers are replaced by fixed ones before the results
  // are compared.
  const all = JSON.stringify({ learned, told }).replaceAll(`${uid}`, "2").replaceAll(`${host.me.uid}`, "1");
  return { ...JSON.parse(all), isOut: !room.visitors.has(uid) };
}

test.each(["normal", "radio-defend"] as const)("a hidden user cannot be told from an absent one (%s)", async (types) => {
  const [hidden, away] = [await search(true, types), await search(false, types)];
  expect(hidden).toEqual(away);
  // The kick must really remove him, though its answer looks the same as for somebody absent.
  expect(hidden.isOut).toBe(true);
});

test("a hidden user who queues for a seat becomes visible, and can be seated", async () => {
  const [host, duke] = [createTestUser(), createTestUser({ title: 3 })];
  const room = rooms.create(host.me, { mode: "lock" });
  enterRoom(room, duke.me);
  room.hidden.add(duke.me.uid);
  const seat = () =>
    host.ask("room/joinMic", new URLSearchParams({ rid: `${room.config.rid}`, uid: `${duke.me.uid}`, position: "1" }));
  expect(await seat()).toMatchObject({ success: false, msg: "对方不在房间内" });
  // `joinQueue` does not touch `room.hidden` itself. Waiting in the queue is enough for `joinMic`
  // to accept him.
  joinQueue(room, duke.me);
  expect(await seat()).toMatchObject({ success: true });
});
