import { spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import {
  accessSync,
  constants,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statfsSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { join } from "node:path";
import { isRunning, runExclusively } from "./alone.mjs";

// also handles errors of the service, which `start.mjs` runs in this process
process.on("uncaughtExceptionMonitor", ({ message }) => {
  if (!/ENOSPC|disk is full|disk I\/O error/.test(message)) return;
  console.error("The disk is full or fails, so Quorin ends. What it has answered is kept.");
  process.exit(1);
});

const { engines } = JSON.parse(readFileSync("package.json", "utf8"));
if (!fits(engines.node)) {
  const versions = engines.node.replaceAll(" || ", ", ").replaceAll("^", "").replace(">=", "or ");
  exitWithMessage(`Quorin needs Node.js ${versions} and newer; this is ${process.versions.node}.`);
}

if (/[#?]/.test(process.cwd()))
  exitWithMessage(`Quorin cannot be built in a folder with "#" or "?" in its path: rename or move ${process.cwd()}`);

/** Whether this Node.js fits a range such as `^20.19 || >=24`. */
function fits(range) {
  const [major, minor] = process.versions.node.split(".").map(Number);
  return range.split(" || ").some((part) => {
    const [minMajor, minMinor = 0] = part.replace(/^\D+/, "").split(".").map(Number);
    return (major === minMajor && minor >= minMinor) || (major > minMajor && part.startsWith(">="));
  });
}

/** Ends the program with one clear message. */
export function exitWithMessage(line) {
  const { bavail, bsize } = statfsSync(".");
  console.error(bavail * bsize < 1 << 20 ? `The disk is full. ${line}` : line);
  process.exit(1);
}

/** Runs a program to its end, and shows its output. Returns whether it succeeded. */
export function run(program, ...args) {
  const { status, signal, error } = spawnSync(program, args, { stdio: "inherit" });
  if (error?.code === "ENOENT") console.error(`There is no program "${program}" on the PATH.`);
  if (signal === "SIGINT") process.exit(130); // Ctrl-C was also meant for this process
  return status === 0;
}

/** Runs an installed package's program with Node.js, as Windows cannot run the links in `.bin`. */
export function runPackageBin(name, ...args) {
  const [folder, { bin }] = Object.entries(lockedPackages()).find(([, { bin }]) => bin?.[name]);
  return run(process.execPath, join(folder, bin[name]), ...args);
}

/** Runs npm, which is a script of the command line on Windows. */
const runNpm = (...args) => (process.platform === "win32" ? run("cmd.exe", "/c", "npm", ...args) : run("npm", ...args));

const lockedPackages = () => JSON.parse(readFileSync("package-lock.json", "utf8")).packages;

/** Identifies the state that the installed packages depend on: the lock file, Node.js and the machine. */
const ground = () =>
  [
    createHash("sha1").update(readFileSync("package-lock.json")).digest("hex"),
    process.version,
    process.platform,
    process.arch,
  ].join(" ");

/** Lists the missing packages for this kind of machine. npm reports success without them, but nothing would work. */
function missingPackages() {
  const packages = lockedPackages();
  const here = {
    os: process.platform,
    cpu: process.arch,
    libc: process.report.getReport().header.glibcVersionRuntime ? "glibc" : "musl",
  };
  const isForHere = (entry) => entry.cpu && Object.entries(here).every(([key, value]) => entry[key]?.includes(value) ?? true);
  const isNeeded = (entry) => !entry.optional || isForHere(entry);
  return Object.keys(packages).filter((path) => isNeeded(packages[path]) && !existsSync(`./${path}`));
}

function installPackages() {
  const note = "node_modules/.installed"; // written last, and deleted together with the packages
  if (existsSync(note) && readFileSync(note, "utf8") === ground() && !missingPackages().length) return;
  console.log("Installing packages …");
  rmSync(note, { force: true });
  const all = ["--include=dev", "--include=optional"]; // also where npm's settings or NODE_ENV leave them out
  if (!runNpm("ci", ...all, "--no-fund", "--no-audit", "--loglevel=error"))
    exitWithMessage("npm could not install the packages.");
  const missing = missingPackages();
  if (missing.length) exitWithMessage(`npm left out what this machine needs; start again to install them: ${missing.join(", ")}`);
  writeFileSync(note, ground());
}

/** The files with a deployment's own values, if any. */
export const deploymentFiles = [process.env.QUORIN_DEPLOYMENT, process.env.QUORIN_PHONE].filter(Boolean);
/** The folder of the newest builds. A deployment's builds have one of their own, so that they do not replace the usual ones. */
const place = deploymentFiles.length ? "dist/own" : "dist";
const both = ["wire", "tools", "vite.config.ts", "package-lock.json", ...deploymentFiles];
const ofClient = ["src", "public", "index.html", ...both];
const programs = {
  client: { sources: ofClient, entry: [] },
  service: { sources: ["service", ...both], entry: ["--ssr", "service/main.ts"] },
  /** The client whose voice goes through the provider. The journeys simulate that. */
  "agora-client": { sources: [...ofClient, "e2e/agora/vite.config.ts"], entry: ["--config", "e2e/agora/vite.config.ts"] },
  /** The client for a phone app. The journeys provide its native side. */
  "native-client": { sources: [...ofClient, "e2e/native"], entry: ["--config", "e2e/native/vite.config.ts"] },
};

/** A hash that changes when a file is written, added or removed. */
function stateOf(sources) {
  const state = createHash("sha1");
  for (const source of sources.filter(existsSync)) {
    const inside = statSync(source).isDirectory() ? readdirSync(source, { recursive: true }).sort() : [];
    for (const file of [source, ...inside.map((name) => join(source, name))]) {
      const { mtimeMs, size } = statSync(file);
      state.update(`${file} ${mtimeMs} ${size}\n`);
    }
  }
  return state.digest("hex");
}

/** Builds one of the programs, unless its sources are unchanged since its last build. */
export function buildProgram(name) {
  const { sources, entry } = programs[name];
  const folder = `${place}/${name}`;
  const note = (at) => `${at}/.sources`;
  const outside = (at) => `${at}/.outside`; // lists source files from other folders; builds of older versions lack it
  const stateIn = (at) => stateOf([...sources, ...JSON.parse(readFileSync(outside(at), "utf8"))]);
  if (existsSync(outside(folder)) && readFileSync(note(folder), "utf8") === stateIn(folder)) return true;
  console.log(`Building the ${name} …`);
  // a folder for each process, because the build of a killed start may still be writing into its own
  const coming = `${place}/coming/${process.pid}-${name}`;
  if (
    !runPackageBin("vite", "build", ...entry, "--mode", "standalone", "--outDir", coming, "--logLevel", "warn", "--bypass-lock")
  )
    return false;
  writeFileSync(note(coming), stateIn(coming));
  rmSync(folder, { recursive: true, force: true });
  renameSync(coming, folder);
  return true;
}

function build(names) {
  try {
    rmSync(`${place}/coming`, { recursive: true, force: true });
  } catch {} // the build of a killed start still writes there: a later start removes it
  if (!names.every(buildProgram)) exitWithMessage("The build failed.");
}

const running = "dist/running";

/**
 * Copies the programs into a folder for this process, so that another start
 * can build again meanwhile. The folder is deleted when the process ends.
 */
export function takePrograms(names = ["client", "service"]) {
  mkdirSync(running, { recursive: true });
  for (const id of readdirSync(running))
    if (id === `${process.pid}` || !isRunning(id)) rmSync(join(running, id), { recursive: true, force: true });
  const taken = join(running, `${process.pid}`);
  for (const name of names)
    if (existsSync(`${place}/${name}`)) cpSync(`${place}/${name}`, join(taken, name), { recursive: true });
  process.once("exit", () => rmSync(taken, { recursive: true, force: true }));
  return taken;
}

/** Stops with a clear message if these folders belong to another user, for example after a copy by root. */
function mustBeOurs() {
  for (const folder of [".", "node_modules", "dist", place, `${place}/client`, `${place}/service`, ".quorin"])
    try {
      if (existsSync(folder)) accessSync(folder, constants.W_OK);
    } catch {
      exitWithMessage(
        `Quorin may not write into ${join(process.cwd(), folder)}: it belongs to another user. Start as that one, or use a copy of your own.`,
      );
    }
}

/**
 * Installs what is missing, and builds the programs. Other starts in
 * this folder wait meanwhile. Returns the folder of the programs to run.
 */
export async function setUp({ install = () => {}, builds = ["client", "service"] } = {}) {
  mustBeOurs();
  let programs = "";
  await runExclusively(() => {
    installPackages();
    install();
    if (!builds.length) return;
    build(builds);
    programs = takePrograms(builds);
  });
  return programs;
}
