import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from "node:fs";
import { uptime } from "node:os";
import { join } from "node:path";
import { setTimeout as wait } from "node:timers/promises";

/** A file for each program that wants to work in this folder, named after its process. Nobody takes another one's away. */
const queue = "dist/queue";

/** When a program left its number in a folder, or 0 if it has ended: its number may belong to another one since the machine started anew. */
export function arrival(id, folder = queue) {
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
    .map((id) => ({ id, since: arrival(id) }))
    .filter(({ since }) => since)
    .sort((one, other) => one.since - other.since || one.id - other.id)[0]?.id;

/** Does its work while no other program does so in this folder. It must not await: then a signal ends us only after our children. */
export async function alone(work) {
  const own = join(queue, `${process.pid}`);
  const leave = () => rmSync(own, { force: true });
  mkdirSync(queue, { recursive: true });
  writeFileSync(own, "");
  process.once("exit", leave);
  await wait(50); // who came at the same moment is seen now
  if (first() !== `${process.pid}`) console.log("Another start is setting Quorin up: waiting for it …");
  while (first() !== `${process.pid}`) await wait(200);
  const signals = ["SIGINT", "SIGTERM", "SIGHUP"];
  const end = () => process.exit(1);
  for (const signal of signals) process.once(signal, end);
  work();
  await wait(0); // one that came meanwhile is heard now
  for (const signal of signals) process.off(signal, end);
  leave();
}
