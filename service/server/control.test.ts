import { afterEach, expect, test, vi } from "vitest";
import "../areas/app/troublesApi";
import { accounts } from "../world/accounts";
import { scheduleBots } from "../world/botSchedule";
import { setWorldTimeout } from "../world/clock";
import { registerCommand } from "./control";
import { httpApp } from "./httpApp";

declare module "./control" {
  interface Commands {
    stumble(args: object): void;
  }
}

const complaint = vi.spyOn(console, "error").mockReturnValue();
afterEach(() => complaint.mockClear());

const run = (command: string, args = {}) =>
  httpApp.request(
    `/control/${command}`,
    { method: "POST", body: JSON.stringify(args), headers: { host: "localhost" } },
    { incoming: { socket: { remoteAddress: "127.0.0.1" } } },
  );

const me = accounts.create();
const pay = () => void (me.money += 5);
const stumble = () => {
  pay();
  throw new Error("stumbles");
};
registerCommand("stumble", stumble);
scheduleBots(400, pay);
scheduleBots(500, stumble);

test.each([
  ["a timer", () => setWorldTimeout(0, stumble), 0],
  ["a command", () => run("stumble"), 0],
  ["an action of simulated people, but not of the one before", () => run("live", { ms: 600 }), 5],
])("an error undoes the changes of %s", async (_, act, money) => {
  await act();
  await expect.poll(() => complaint.mock.calls).toEqual([[new Error("stumbles")]]);
  expect(me.money).toBe(money);
});
