/*
 * Checks the requests declared in `wire/` against the running handlers: that each has one, and
 * which of them tell a stranger something about a private room. Both tests go through the same
 * list, `asked`, so a newly declared request is covered without a change here.
 */
import { expect, test } from "vitest";
import type { RequestSchema } from "../wire/requestSchema";
import { rooms } from "./areas/room/rooms";
import { httpApp } from "./server/httpApp";
import { createTestUser } from "./server/testClient";

// Imported for the effect alone: handlers register themselves when their modules load, and
// `httpApp.routes` is read afterwards.
import.meta.glob(["./areas/**/*Api.ts"], { eager: true });
const areas = import.meta.glob<{ questions?: () => RequestSchema }>("../wire/*.ts", { eager: true });
const asked = Object.values(areas).flatMap(({ questions }) => Object.entries(questions?.() ?? {}));

test("every request declared in wire/ has a handler", () => {
  const answered = new Set(httpApp.routes.map(({ path }) => path));
  // Collects the missing paths, so that a failure names them.
  expect(asked.flatMap(([path]) => (answered.has(`/${path}`) ? [] : path))).toEqual([]);
});

test("a user who guesses the id of a hidden room reads nothing of it", async () => {
  const { config } = rooms.create(createTestUser().me, { types: "private", type: "juben" });
  const { ask } = createTestUser({ title: 7 });
  // These two fields get fixed values; all others get the room's id.
  const words: Record<string, string> = { tp: "vip", position: "-2" };
  const told: string[] = [];
  for (const [path, fields] of asked) {
    const form = Object.keys(fields ?? {}).map((name) => [name, words[name] ?? `${config.rid}`]); // a room's id is also its owner's uid
    // Requests without a `rid` field are not sent.
    if (fields && "rid" in fields && (await ask(path, new URLSearchParams(form))).success) told.push(path);
  }
  // Allowed for strangers: two reports, the owner's profile, entering the room by its id, and the caller's own setting.
  expect(told.sort()).toEqual(["agora/report", "profile/home", "room/config", "room/enterrecommond", "room/getroomstealth"]);
});
