/*
 * Checks through the `once` field of the sent forms which requests count as the same hand-over.
 */
import { expect, test, vi } from "vitest";
import { Config } from "../../../base/phone/Config";
import { handOverIncome } from "./withdrawApi";

// Keeps the real module and switches on just this flag.
vi.mock("../../../base/deployment", async (original) => ({ ...(await original<object>()), supportsIdempotency: true }));

test("a retry after a lost response hands over the same income, and the next tap also what has come since", async () => {
  await Config.init();
  const send = vi.spyOn(globalThis, "fetch").mockRejectedValue(new TypeError("The line is cut"));
  // The string has two characters, so this makes two taps, and each must fail because `fetch`
  // rejects.
  for (const _ of "12") await expect(handOverIncome("cash")).rejects.toThrow();
  // The first two requests belong to the first tap, the third to the second tap.
  const [first, again, next] = send.mock.calls.map(([, init]) => new URLSearchParams(`${init?.body}`).get("once"));
  expect(first).toBeTruthy();
  expect([again === first, next === first]).toEqual([true, false]);
});
