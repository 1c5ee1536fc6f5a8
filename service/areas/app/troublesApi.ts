import { command } from "../../server/control";
import { type Fault, faults } from "../../server/faults";
import { cutLines, type Port } from "../../server/sockets";
import { appWires, roomWires } from "../../server/wires";
import { after, now, shiftClock } from "../../world/clock";
import { liveThrough } from "../../world/habits";
import { inbox, type Sms } from "../../world/inbox";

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

command("fault", ({ path, ...fault }) => {
  if (path !== undefined) faults.push({ times: 1, ...fault, path });
  return faults;
});
command("cut", ({ port, ms }) => cutLines(port, ms));
command("clock", async ({ shift = 0 }) => {
  if (shift) shiftClock(shift);
  await new Promise((done) => after(0, () => done(now()))); // the last of all that are due
  if (shift) for (const wires of [appWires, roomWires]) wires.tellTime();
  return now();
});
command("live", ({ ms }) => liveThrough(ms));
command("inbox", ({ mobile }) => inbox.filter((sms) => !mobile || sms.mobile === mobile));
