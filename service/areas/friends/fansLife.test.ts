/*
 * Checks how simulated people follow users back, by setting follows with a chosen start and
 * running the bot schedule for one interval of that job. The bare import of fansLife registers the
 * job.
 */
import { expect, test, vi } from "vitest";
import { accountRelations } from "../../world/accountRelations";
import { accounts } from "../../world/accounts";
import { runBotsFor } from "../../world/botSchedule";
import { now } from "../../world/clock";
import { simulatedPeople } from "../../world/simulatedPeople";
import "./fansLife";

test("simulated people follow a new user back, but not immediately", async () => {
  const { uid } = accounts.create({ name: "阿柚" });
  const [early, late] = [simulatedPeople.slice(0, 20), simulatedPeople.slice(20, 40)];
  // A follow that is a minute old has outlasted whichever delay is drawn for the pair, while those
  // of `late` start now and the shortest delay is five seconds.
  for (const other of early) accountRelations.follow(uid, other.uid, now() - 60_000);
  for (const other of late) accountRelations.follow(uid, other.uid);
  await runBotsFor(5000);
  expect(new Set(accountRelations.friends(uid))).toEqual(new Set(early.map((other) => other.uid)));
});

test("an error with one user does not undo what simulated people did for the others", async () => {
  const uids = ["阿柚", "小北", "猫猫"].map((name) => accounts.create({ name }).uid);
  const [fan] = simulatedPeople;
  for (const uid of uids) accountRelations.follow(uid, fan?.uid ?? 0, now() - 60_000);
  // Keeps the real function before the spy replaces it, as the mock would otherwise call itself.
  const { follow } = accountRelations;
  vi.spyOn(accountRelations, "follow").mockImplementation((from, to, ...since) => {
    if (to === uids[1]) throw new Error("a damaged account");
    return follow(from, to, ...since);
  });
  vi.spyOn(console, "error").mockImplementationOnce(() => {});
  await runBotsFor(5000);
  expect(uids.map((uid) => accountRelations.friends(uid).length)).toEqual([1, 0, 1]);
});
