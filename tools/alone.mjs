import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from "node:fs";
import { uptime } from "node:os";
import { join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";

/** The queue for this folder: each program adds a file named after its process id, and removes only its own. */
const queue = "dist/queue";

/** Whether there is a process with this id. `onlyOwn`: ignores processes of other users. */
export function isRunning(id, onlyOwn = false) {
  try {
    return process.kill(id, 0);
  } catch ({ code }) {
    return code === "EPERM" && !onlyOwn;
  }
}

/**
 * When a process joined the queue, or 0 if it has ended. Its id may be in use again: by another
 * user's process, or since the machine's last start.
 */
function queuedSince(id) {
  const since = statSync(join(queue, id), { throwIfNoEntry: false })?.mtimeMs ?? 0;
  return isRunning(id, true) && since > Date.now() - uptime() * 1000 ? since : 0;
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
