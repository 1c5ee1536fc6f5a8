import { expect, test } from "vitest";
import type { Asks } from "../wire/questions";
import { rooms } from "./areas/room/rooms";
import { http } from "./server/http";
import { somebody } from "./server/testClient";

import.meta.glob(["./areas/**/*Api.ts"], { eager: true });
const areas = import.meta.glob<{ questions?: () => Asks }>("../wire/*.ts", { eager: true });
const asked = Object.values(areas).flatMap(({ questions }) => Object.entries(questions?.() ?? {}));

test("whatever can be asked is answered", () => {
  const answered = new Set(http.routes.map(({ path }) => path));
  expect(asked.flatMap(([path]) => (answered.has(`/${path}`) ? [] : path))).toEqual([]);
});

test("who only guesses the number of a hidden room reads nothing of it", async () => {
  const { config } = rooms.create(somebody().me, { types: "private", type: "juben" });
  const form = new URLSearchParams({ rid: `${config.rid}`, tp: "vip", position: "-2" });
  const { ask } = somebody({ title: 7 });
  const told: string[] = [];
  for (const [path, fields] of asked) if (fields && "rid" in fields && (await ask(path, form)).success) told.push(path);
  expect(told.sort()).toEqual(["room/config", "room/getroomstealth"]); // the door itself, and what the asker wishes for himself
});
