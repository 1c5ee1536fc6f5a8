import { expect, test, vi } from "vitest";
import { waitWhileReplaced } from "./replacedPage";

vi.mock("./StartNotice", () => ({ StartNotice: { show() {} } }));
vi.mock("../toolkit/timers", () => ({ sleep: async () => {} }));

/** What the page finds each second: ".": no other page, "x": another page, "h": no other page, but this one is hidden. */
test.each([
  ["is closed", "xx...", 5],
  ["is reloaded", "x..xx.x...", 10],
  ["is closed while this one is hidden", "xhhhhh...", 9],
])("a replaced page goes on by itself once the other one %s", async (_, seconds, end) => {
  let second = 0;
  const query = async () => ({ held: seconds[second++] === "x" ? [{ name: "quorin.running.1" }] : [] });
  const document = {
    get hidden() {
      return seconds[second - 1] === "h";
    },
  };
  const reload = vi.fn();
  vi.stubGlobal("navigator", { locks: { query } });
  vi.stubGlobal("document", document);
  vi.stubGlobal("location", { reload });
  vi.stubGlobal("sessionStorage", { getItem: () => "1", removeItem() {} });
  void waitWhileReplaced();
  await vi.waitUntil(() => reload.mock.calls.length);
  expect(second).toBe(end);
});
