import { spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";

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

const deployment = process.env.QUORIN_DEPLOYMENT ? [process.env.QUORIN_DEPLOYMENT] : [];
const both = ["wire", "tools", "vite.config.ts", "package-lock.json", ...deployment];
const programs = {
  client: { sources: ["src", "public", "index.html", ...both], entry: [] },
  service: { sources: ["service", ...both], entry: ["--ssr", "service/main.ts"] },
};

/** Changes with each file that is written, comes or goes. */
function stateOf(sources) {
  const state = createHash("sha1");
  for (const source of sources) {
    const inside = statSync(source).isDirectory() ? readdirSync(source, { recursive: true }).sort() : [];
    for (const file of [source, ...inside.map((name) => join(source, name))]) {
      const { mtimeMs, size } = statSync(file);
      state.update(`${file} ${mtimeMs} ${size}\n`);
    }
  }
  return state.digest("hex");
}

/** Builds the client or the service, unless its sources are those of its last build. */
export function buildProgram(name) {
  const { sources, entry } = programs[name];
  const note = `dist/${name}/.sources`; // any other build takes it away
  const state = stateOf(sources);
  if (existsSync(note) && readFileSync(note, "utf8") === state) return true;
  if (!bin("vite", "build", ...entry, "--mode", "standalone", "--logLevel", "warn", "--bypass-lock")) return false;
  writeFileSync(note, state);
  return true;
}

export function build() {
  if (!buildProgram("client") || !buildProgram("service")) stop("The build failed.");
}
