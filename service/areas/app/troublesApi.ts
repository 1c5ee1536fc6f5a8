import { appSockets, roomSockets } from "../../server/clientSockets";
import { registerCommand } from "../../server/control";
import { type Fault, faults } from "../../server/faults";
import { dropConnections, type Port } from "../../server/sockets";
import { runBotsFor } from "../../world/botSchedule";
import { now, setWorldTimeout, shiftClock } from "../../world/clock";
import { type Sms, sentSms } from "../../world/sentSms";

declare module "../../server/control" {
  interface Commands {
    /** Makes the next requests of a path fail. Without a path it returns the faults that are still to come. */
    fault(args: Partial<Fault>): Fault[];
    /** Closes a port's WebSockets and refuses new ones for `ms`. */
    cut(args: { port: Port; ms?: number }): void;
    /** Shifts the clock and returns the time. Waits until all due timers have run, because the next shift may go back. */
    clock(args: { shift?: number }): Promise<number>;
    /** Runs the simulated users as if `ms` had passed. */
    live(args: { ms: number }): void;
    /** Text messages that were sent, newest first. */
    inbox(args: { mobile?: string }): Sms[];
  }
}

registerCommand("fault", ({ path, ...fault }) => {
  if (path !== undefined) faults.push({ times: 1, ...fault, path });
  return faults;
});
registerCommand("cut", ({ port, ms }) => dropConnections(port, ms));
registerCommand("clock", async ({ shift = 0 }) => {
  if (shift) shiftClock(shift);
  await new Promise((done) => setWorldTimeout(0, () => done(now()))); // runs after all timers that are due
  if (shift) for (const wires of [appSockets, roomSockets]) wires.tellTime();
  return now();
});
registerCommand("live", async ({ ms }) => {
  await undefined; // ends the command's transaction, as each action has one of its own
  await runBotsFor(ms);
});
registerCommand("inbox", ({ mobile }) => sentSms.filter((sms) => !mobile || sms.mobile === mobile));
