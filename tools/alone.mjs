import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from "node:fs";
import { uptime } from "node:os";
import { join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";

/** The queue for this folder: each program adds a file named after its process id, and removes only its own. */
const queue = "dist/queue";

/**
 * When a process added its file to a folder, or 0 if the process has ended. A file from
 * before the machine's last start does not count, as its process id may be in use again.
 */
export function queuedSince(id, folder = queue) {
  try {
    process.kill(id, 0);
    const { mtimeMs } = statSync(join(folder, id));
    return mtimeMs > Date.now() - uptime() * 1000 ? mtimeMs : 0;
  } catch {
    return 0;
  }
}

const first = () =>
  readdirSync(queue)
    .map((id) => ({ id, since: queuedSince(id) }))
    .filter(({ since }) => since)
    .sort((one, other) => one.since - other.since || one.id - other.id)[0]?.id;

/**
 * Runs `work` once no other program is working in this folder. `work` must be
 * synchronous, so that a signal ends this process only after its child processes.
 */
export async function runExclusively(work) {
  const own = join(queue, `${process.pid}`);
  const leave = () => rmSync(own, { force: true });
  mkdirSync(queue, { recursive: true });
  writeFileSync(own, "");
  process.once("exit", leave);
  await wait(50); // gives programs that start at the same moment time to see each other
  if (first() !== `${process.pid}`) console.log("Another start is setting Quorin up: waiting for it …");
  while (first() !== `${process.pid}`) await wait(200);
  const signals = ["SIGINT", "SIGTERM", "SIGHUP"];
  const end = () => process.exit(1);
  for (const signal of signals) process.once(signal, end);
  work();
  await wait(0); // handles a signal that came during the work
  for (const signal of signals) process.off(signal, end);
  leave();
}
