import { spawn } from "node:child_process";
import { once } from "node:events";
import { watch } from "node:fs";
import { bin, installPackages } from "./setup.mjs";

installPackages();

let service;
let restarting = false;

/** The client reloads by itself; the service starts anew when its own sources change. */
async function start() {
  if (!bin("vite", "build", "--ssr", "service/main.ts", "--mode", "standalone", "--logLevel", "warn")) return;
  restarting = true;
  if (service?.kill()) await once(service, "exit");
  restarting = false;
  const flags = ["--enable-source-maps", "dist/service/main.js", "--dev", ...process.argv.slice(2)];
  service = spawn(process.execPath, flags, { stdio: "inherit" });
  service.on("exit", (code) => restarting || process.exit(code ?? 0));
}

for (const signal of ["SIGINT", "SIGTERM"])
  process.on(signal, () => {
    service?.kill();
    process.exit();
  });

let timer;
for (const folder of ["service", "wire"])
  watch(folder, { recursive: true }, () => {
    clearTimeout(timer);
    timer = setTimeout(start, 200);
  });
await start();
