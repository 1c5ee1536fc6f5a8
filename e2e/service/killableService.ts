import type { ChildProcess } from "node:child_process";
import { mkdtempSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { Page } from "@playwright/test";
import { type Ports, startService } from "../service";

let running: ChildProcess;
let world: string;

const start = (ports = {}) => startService(".", "--world", world, "--ports", JSON.stringify(ports));

/** A service whose data is still there after it was killed: `test.extend<object, { program: Ports }>(killableService)`. */
export const killableService = { program: [runKillable, { scope: "worker" }] as [typeof runKillable, { scope: "worker" }] };

// biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names out of it
async function runKillable({}: object, use: (ports: Ports) => Promise<void>) {
  world = mkdtempSync(join(tmpdir(), "quorin-"));
  const [program, ports] = await start();
  running = program;
  await use(ports);
  running.kill("SIGKILL");
}

/**
 * Stops the clocks of the phone and of its page, because a room is not kept for long, and a busy machine
 * is slow to start a service. The page takes no taps afterwards.
 */
export const stopTime = (page: Page) =>
  page.evaluate(() => {
    for (const clock of [Date, performance]) {
      const now = clock.now();
      clock.now = () => now;
    }
  });

export const killService = () => void running.kill("SIGKILL");

/** Starts the killed service again, on the same ports and with its data. */
export async function restartService(ports: Ports) {
  [running] = await start(ports);
}
