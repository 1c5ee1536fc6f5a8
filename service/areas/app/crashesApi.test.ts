import { beforeEach, expect, test, vi } from "vitest";
import { httpApp } from "../../server/httpApp";
import { shiftClock } from "../../world/clock";
import { crashes, noteCrash } from "./crashesApi";

const log = vi.spyOn(console, "error").mockReturnValue();
beforeEach(() => void log.mockClear());

const crash = (sender: string, exception: string) => noteCrash(sender, { exception, stackTrace: "null", version: "", build: "" });

test("a long crash report keeps its beginning and end, without control characters", async () => {
  const app = { version: "1.2.3", build: "/assets/index-7.js" };
  const body = new URLSearchParams({
    ...app,
    exception: "Error",
    stackTrace: `Error: \u001b[2J${"长".repeat(6000)}\n at main.ts:7`,
  });
  await httpApp.request("http://log.quorin.localhost/crash", { method: "POST", body });
  const [[line]] = log.mock.calls as [[string]];
  expect(line).toMatch(
    /^A client crashed: Error: \[2J长+\n…\n长+\n at main.ts:7\n {2}in version 1.2.3, build \/assets\/index-7.js$/,
  );
  expect(line.length).toBeLessThan(5100);
});

test("repeated crash reports are counted, and do not replace the sender's first ones or those of others", () => {
  crash("ann", "hers");
  for (let time = 0; time < 500; time++) crash("loop", "the same");
  for (let time = 0; time < 500; time++) crash("flood", `number ${time}`);
  expect(log).toHaveBeenCalledTimes(32);
  expect(crashes.filter(({ sender }) => sender !== "flood").slice(-2)).toMatchObject([{ exception: "hers" }, { times: 500 }]);
  expect(crashes.find(({ sender }) => sender === "flood")?.exception).toBe("number 0");

  shiftClock(3_600_000);
  crash("flood", "later");
  expect(crashes.at(-1)?.exception).toBe("later");
  for (let sender = 0; sender < 500; sender++) crash(`${sender}`, "anything");
  expect(crashes).toHaveLength(200);
});
