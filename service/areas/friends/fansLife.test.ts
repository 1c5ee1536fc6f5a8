import { expect, test } from "vitest";
import { accounts } from "../../world/accounts";
import { now } from "../../world/clock";
import { liveThrough } from "../../world/habits";
import { people } from "../../world/people";
import { relations } from "../../world/relations";
import "./fansLife";

test("most of those whom a newcomer follows follow back, but not at once", async () => {
  const { uid } = accounts.create({ name: "阿柚" });
  const [early, late] = [people.slice(0, 20), people.slice(20, 40)];
  for (const other of early) relations.follow(uid, other.uid, now() - 60_000);
  for (const other of late) relations.follow(uid, other.uid);
  await liveThrough(5000);
  const friends = relations.friends(uid);
  expect(friends.length).toBeGreaterThan(9);
  expect(friends.length).toBeLessThan(20);
  expect(late.filter((other) => friends.includes(other.uid))).toEqual([]);
});
