import { getEventListeners } from "node:events";
import { expect, test } from "vitest";
import { anySignal } from "./anySignal";

test("a joined signal ends with the first one, for its reason, and stops listening to the others", () => {
  const [page, request] = [new AbortController(), new AbortController()];
  const both = anySignal(page.signal, request.signal);
  expect(both.aborted).toBe(false);
  request.abort("newer");
  expect([both.aborted, both.reason]).toEqual([true, "newer"]);
  expect(anySignal(page.signal, request.signal).reason).toBe("newer");
  expect(anySignal(request.signal, page.signal).reason).toBe("newer");
  expect(getEventListeners(page.signal, "abort")).toHaveLength(0);
});
