/*
 * Runs real processes to check how starts share a folder. The first test lets several programs
 * queue in a temporary folder and reads from a common log whether their work overlapped. The
 * second checks that `takePrograms` spares the folder of a living process.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, utimesSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { expect, test, vi } from "vitest";
import { takePrograms } from "./setup.mjs";

test("several starts in one folder work one after the other, and wait for neither a killed one nor other users' processes", async () => {
  const cwd = mkdtempSync(join(tmpdir(), "quorin-"));
  mkdirSync(join(cwd, "dist/queue"), { recursive: true });
  writeFileSync(join(cwd, "dist/queue/1"), ""); // a killed start, whose id another user's process has now
  const start = (seconds: number) => {
    const work = `() => {
      appendFileSync("log", "in ");
      spawnSync(process.execPath, ["-e", "setTimeout(() => {}, ${seconds * 1000})"]);
      appendFileSync("log", "out ");
    }`;
    // The replaced `kill` reports process 1 as another user's, whoever runs the test. The import
    // needs an absolute path, since the program runs in the temporary folder.
    const program = `import { appendFileSync } from "node:fs"; import { spawnSync } from "node:child_process";
      const { kill } = process;
      process.kill = (id, signal) => { if (+id === 1) throw { code: "EPERM" }; return kill(id, signal); };
      const { runExclusively } = await import(${JSON.stringify(resolve("tools/alone.mjs"))}); await runExclusively(${work});`;
    return spawn(process.execPath, ["--input-type=module", "-e", program], { cwd, stdio: "ignore" });
  };
  const killed = start(20);
  // Once the log exists, the first program is inside its work, so the others must queue behind it.
  await vi.waitUntil(() => existsSync(join(cwd, "log")));
  const others = [start(0.1), start(0.1), start(0.1)].map((program) => once(program, "exit"));
  // SIGKILL leaves no time for exit handlers, so the queue file stays behind and the others must
  // notice that its process has ended.
  killed.kill("SIGKILL");
  await Promise.all(others);
  // The first `in` is the killed program's, which never gets to its `out`. Overlapping work would
  // put two more `in` side by side.
  expect(readFileSync(join(cwd, "log"), "utf8")).toBe("in in out in out in out ");
  rmSync(cwd, { recursive: true });
});

test("a start keeps the programs of a process that still runs, even if the clock has jumped since it took them", () => {
  const other = spawn(process.execPath, ["-e", "setTimeout(() => {}, 60_000)"]);
  const folder = `dist/running/${other.pid}`;
  mkdirSync(folder, { recursive: true });
  // Dates the folder to 1970, long before the process started, so that its age alone would make it
  // look left over.
  utimesSync(folder, 0, 0);
  takePrograms([]);
  expect(existsSync(folder)).toBe(true);
  other.kill();
  rmSync(folder, { recursive: true });
});
