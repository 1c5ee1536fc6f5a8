import { appSockets, roomSockets } from "../../server/clientSockets";
import { registerCommand } from "../../server/control";
import { type Fault, faults } from "../../server/faults";
import { cutLines, type Port } from "../../server/sockets";
import { runBotsFor } from "../../world/botSchedule";
import { now, setWorldTimeout, shiftClock } from "../../world/clock";
import { type Sms, sentSms } from "../../world/sentSms";

declare module "../../server/control" {
  interface Commands {
    /** Spoils the next answers of a path. Without a path it gives those that are still to come. */
    fault(args: Partial<Fault>): Fault[];
    /** Cuts a port's websockets and refuses new ones for `ms`. */
    cut(args: { port: Port; ms?: number }): void;
    /** Moves the world's time, and gives it once all that fell due has happened: the next shift may lead back. */
    clock(args: { shift?: number }): Promise<number>;
    /** Lets the simulated people live this long, at once. */
    live(args: { ms: number }): void;
    /** Text messages that were sent, newest first. */
    inbox(args: { mobile?: string }): Sms[];
  }
}

registerCommand("fault", ({ path, ...fault }) => {
  if (path !== undefined) faults.push({ times: 1, ...fault, path });
  return faults;
});
registerCommand("cut", ({ port, ms }) => cutLines(port, ms));
registerCommand("clock", async ({ shift = 0 }) => {
  if (shift) shiftClock(shift);
  await new Promise((done) => setWorldTimeout(0, () => done(now()))); // the last of all that are due
  if (shift) for (const wires of [appSockets, roomSockets]) wires.tellTime();
  return now();
});
registerCommand("live", ({ ms }) => runBotsFor(ms));
registerCommand("inbox", ({ mobile }) => sentSms.filter((sms) => !mobile || sms.mobile === mobile));
