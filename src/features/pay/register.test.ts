/*
 * Checks that a failed load of the payment code ends in a message and the result false, not in a
 * rejection.
 */
import { expect, test, vi } from "vitest";
import { getManager } from "../../base/managers";
import { requestName } from "../../base/requests/requestName";
import { Toast } from "../../kit/dialogs/Toast";
import "./register";

// The throwing factory makes the `import("./pay")` inside the manager's `pay` reject, which leads
// to its `catch`.
vi.mock("./pay", () => {
  throw new TypeError("Failed to fetch dynamically imported module");
});

test("a buyer reads that the code for payments failed to load, and has not paid", async () => {
  const show = vi.spyOn(Toast, "show").mockReturnValue();
  vi.spyOn(console, "warn").mockReturnValue();
  const isPaid = await getManager("pay").pay(
    { type: "wolf-role", money: 600, params: { rid: 5, role: "seer" }, about: requestName`a role` },
    new AbortController().signal,
  );
  expect([isPaid, show.mock.calls.length]).toEqual([false, 1]);
});
