import { spawnSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";

const [major = 0, minor = 0] = process.versions.node.split(".").map(Number);
if (major < 20 || (major === 20 && minor < 11)) stop(`Quorin needs Node.js 20.11 or newer; this is ${process.versions.node}.`);

/** Ends the program with one clear line. */
export function stop(line) {
  console.error(line);
  process.exit(1);
}

/** Runs a program to its end. Its output goes where ours goes. */
export function run(program, ...args) {
  return spawnSync(program, args, { stdio: "inherit", shell: process.platform === "win32" }).status === 0;
}

/** One of the installed packages' own programs. */
export const bin = (name, ...args) => run(`node_modules/.bin/${name}`, ...args);

export function installPackages() {
  const installed = "node_modules/.package-lock.json";
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync("package-lock.json").mtimeMs) return;
  console.log("Installing packages …");
  if (!run("npm", "ci", "--no-fund", "--no-audit", "--loglevel=error"))
    stop("npm could not install the packages: see its lines above.");
}

export function build() {
  const quiet = ["--mode", "standalone", "--logLevel", "warn"];
  if (!bin("vite", "build", ...quiet) || !bin("vite", "build", "--ssr", "service/main.ts", ...quiet)) stop("The build failed.");
}
