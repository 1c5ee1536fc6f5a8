import { expect, test } from "vitest";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { simulatedPeople } from "../../world/simulatedPeople";
import "./fansLife";

test("simulated people follow a new user back, but not immediately", async () => {
  const { uid } = accounts.create({ name: "阿柚" });
  const [early, late] = [simulatedPeople.slice(0, 20), simulatedPeople.slice(20, 40)];
  for (const other of early) accountRelations.follow(uid, other.uid, now() - 60_000);
  for (const other of late) accountRelations.follow(uid, other.uid);
  await runBotsFor(5000);
  expect(new Set(accountRelations.friends(uid))).toEqual(new Set(early.map((other) => other.uid)));
});
