import { spawn } from "node:child_process";
import { once } from "node:events";
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, utimesSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { expect, test, vi } from "vitest";
import { takePrograms } from "./setup.mjs";

test("several starts in one folder work one after the other, and a killed one does not block the others", async () => {
  const cwd = mkdtempSync(join(tmpdir(), "quorin-"));
  const start = (seconds: number) => {
    const work = `() => {
      appendFileSync("log", "in ");
      spawnSync(process.execPath, ["-e", "setTimeout(() => {}, ${seconds * 1000})"]);
      appendFileSync("log", "out ");
    }`;
    const program = `import { appendFileSync } from "node:fs"; import { spawnSync } from "node:child_process";
      const { runExclusively } = await import(${JSON.stringify(resolve("tools/alone.mjs"))}); await runExclusively(${work});`;
    return spawn(process.execPath, ["--input-type=module", "-e", program], { cwd, stdio: "ignore" });
  };
  const killed = start(20);
  await vi.waitUntil(() => existsSync(join(cwd, "log")));
  const others = [start(0.1), start(0.1), start(0.1)].map((program) => once(program, "exit"));
  killed.kill("SIGKILL");
  await Promise.all(others);
  expect(readFileSync(join(cwd, "log"), "utf8")).toBe("in in out in out in out ");
  rmSync(cwd, { recursive: true });
});

test("a start keeps the programs of a process that still runs, even if the clock has jumped since it took them", () => {
  const other = spawn(process.execPath, ["-e", "setTimeout(() => {}, 60_000)"]);
  const folder = `dist/running/${other.pid}`;
  mkdirSync(folder, { recursive: true });
  utimesSync(folder, 0, 0);
  takePrograms([]);
  expect(existsSync(folder)).toBe(true);
  other.kill();
  rmSync(folder, { recursive: true });
});
