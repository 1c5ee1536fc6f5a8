/*
 * Runs the service during development and restarts it after changes in `service` or `wire`. Saves
 * within 200 ms are gathered into one restart, and restarts wait for each other in the promise
 * `started`.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import { watch } from "node:fs";
import { buildProgram, setUp, takePrograms } from "./setup.mjs";

await setUp({ builds: [] });

let service;
let ports;
let restarting = false;
let started = Promise.resolve();

/** Builds and restarts the service. The client reloads by itself. */
async function start() {
  // After a failed build the old service keeps running.
  if (!buildProgram("service")) return;
  // Tells the exit handler below that this exit is intended; otherwise it would end this process
  // as well.
  restarting = true;
  if (service?.kill()) await once(service, "exit");
  restarting = false;
  // The first service reports its ports by message, and later ones get the same, so open pages can
  // reconnect.
  const same = ports ? ["--ports", JSON.stringify(ports)] : [];
  const flags = ["--enable-source-maps", `${takePrograms()}/service/main.js`, "--dev", ...same, ...process.argv.slice(2)];
  service = spawn(process.execPath, flags, { stdio: ["inherit", "inherit", "inherit", "ipc"] });
  service.once("message", (taken) => (ports = taken));
  service.on("exit", (code) => restarting || process.exit(code ?? 0));
}

for (const signal of ["SIGINT", "SIGTERM"])
  process.on(signal, () => {
    service?.kill();
    process.exit();
  });

/** Queues restarts, or else two quick saves would leave two services running. */
const restart = () => (started = started.then(start));

let timer;
for (const folder of ["service", "wire"])
  watch(folder, { recursive: true }, () => {
    clearTimeout(timer);
    timer = setTimeout(restart, 200);
  });
await restart();
