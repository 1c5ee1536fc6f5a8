import { type CrashReport, shortenCrashReport } from "../../../wire/crashReport";
import { registerCommand } from "../../server/control";
import { readForm } from "../../server/form";
import { clientAddressOf, httpApp } from "../../server/httpApp";
import { waitForTurn } from "../../server/waitForTurn";
import { now } from "../../world/clock";

interface Crash extends CrashReport {
  /** The sender's address. */
  sender: string;
  at: number;
  /** How many times the same crash came in a row. */
  times: number;
}

declare module "../../server/control" {
  interface Commands {
    /** Uncaught errors of clients, oldest first. */
    crashes(args: object): Crash[];
  }
}

export const crashes: Crash[] = [];
const maxCrashes = { ofOne: 30, altogether: 200 };
const pause = 10 * 60_000;

/** Stores a crash report, with limits for each sender. Keeps the first ones, as later errors often follow from them. */
export function noteCrash(sender: string, report: CrashReport) {
  const { exception, stackTrace, version, build } = report;
  const own = crashes.filter((crash) => crash.sender === sender);
  const [oldest, last] = [own[0], own.at(-1)];
  if (last?.exception === exception && last.stackTrace === stackTrace) return void last.times++;
  if (oldest && own.length >= maxCrashes.ofOne) {
    if (now() - oldest.at < pause) return;
    crashes.splice(crashes.indexOf(oldest), 1);
  }
  const text = stackTrace === "null" ? exception : stackTrace;
  const line = `A client crashed: ${text}\n  in version ${version}, build ${build}`;
  console.error(line.replace(/[^\P{Cc}\n\t]/gu, "")); // control characters could change the terminal
  crashes.push({ ...report, sender, at: now(), times: 1 });
  if (crashes.length > maxCrashes.altogether) crashes.shift();
}

httpApp.post("/log./crash", async (c) => {
  const sender = clientAddressOf(c);
  const { fields } = await readForm(c.req.raw, sender);
  await waitForTurn(sender);
  noteCrash(sender, shortenCrashReport(fields));
  return c.body(null);
});

registerCommand("crashes", () => crashes);
