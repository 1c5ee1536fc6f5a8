/*
 * Takes one user through a pending, a refused and a confirmed change, and feeds in a response
 * after the pending and the confirmed one.
 */
import { expect, test } from "vitest";
import { OptimisticMap } from "./OptimisticMap";

test("a change by the user shows at once, is not overwritten by older responses, and is undone after a refusal", async () => {
  const ties = new OptimisticMap<boolean>();
  let refuse = (_: Error) => {};
  ties.update(7, false);
  const refused = ties.say(7, true, () => new Promise((_, reject) => (refuse = reject)));
  // A pending change has the time infinity, so no response counts as newer.
  ties.update(7, false);
  expect(ties.get(7)).toBe(true);
  refuse(new Error("网络异常"));
  await expect(refused).rejects.toThrow("网络异常");
  expect(ties.get(7)).toBe(false);
  await ties.say(7, true, async () => {});
  ties.update(7, false);
  expect(ties.get(7)).toBe(true);
});
