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
import { alone, arrival } from "./alone.mjs";

// also for the service, which a start takes into this process: its stack would say less
process.on("uncaughtExceptionMonitor", ({ message }) => {
  if (!/ENOSPC|disk is full|disk I\/O error/.test(message)) return;
  console.error("The disk is full or fails, so Quorin ends. What it has answered is kept.");
  process.exit(1);
});

const { engines } = JSON.parse(readFileSync("package.json", "utf8"));
if (!fits(engines.node)) {
  const versions = engines.node.replaceAll(" || ", ", ").replaceAll("^", "").replace(">=", "or ");
  stop(`Quorin needs Node.js ${versions} and newer; this is ${process.versions.node}.`);
}

/** Whether this Node.js is one of `^20.19 || >=24`. */
function fits(range) {
  const [major, minor] = process.versions.node.split(".").map(Number);
  return range.split(" || ").some((part) => {
    const [least, leastMinor = 0] = part.replace(/^\D+/, "").split(".").map(Number);
    return (major === least && minor >= leastMinor) || (major > least && part.startsWith(">="));
  });
}

/** Ends the program with one clear line. */
export function stop(line) {
  const { bavail, bsize } = statfsSync(".");
  console.error(bavail * bsize < 1 << 20 ? `The disk is full. ${line}` : line);
  process.exit(1);
}

/** Runs a program to its end. Its output goes where ours goes. */
export function run(program, ...args) {
  const { status, signal, error } = spawnSync(program, args, { stdio: "inherit", shell: process.platform === "win32" });
  if (error?.code === "ENOENT") console.error(`There is no program "${program}" on the PATH.`);
  if (signal === "SIGINT") process.exit(130); // Ctrl-C meant us, too
  return status === 0;
}

/** One of the installed packages' own programs. */
export const bin = (name, ...args) => run(`node_modules/.bin/${name}`, ...args);

/** What the installed packages depend on. */
const ground = () =>
  [
    createHash("sha1").update(readFileSync("package-lock.json")).digest("hex"),
    process.version,
    process.platform,
    process.arch,
  ].join(" ");

/** Packages made for this kind of machine. npm ends well without them, and nothing works. */
function leftOut() {
  const { packages } = JSON.parse(readFileSync("package-lock.json", "utf8"));
  const here = {
    os: process.platform,
    cpu: process.arch,
    libc: process.report.getReport().header.glibcVersionRuntime ? "glibc" : "musl",
  };
  const isForHere = (entry) => entry.cpu && Object.entries(here).every(([key, value]) => entry[key]?.includes(value) ?? true);
  return Object.keys(packages).filter((path) => isForHere(packages[path]) && !existsSync(path));
}

function installPackages() {
  const note = "node_modules/.installed"; // comes last, and goes with the folder
  if (existsSync(note) && readFileSync(note, "utf8") === ground()) return;
  console.log("Installing packages …");
  rmSync(note, { force: true });
  if (!run("npm", "ci", "--no-fund", "--no-audit", "--loglevel=error")) stop("npm could not install the packages.");
  const missing = leftOut();
  if (missing.length) stop(`npm left out what this machine needs; start again to install anew: ${missing.join(", ")}`);
  writeFileSync(note, ground());
}

/** A deployment's own files. */
export const own = [process.env.QUORIN_DEPLOYMENT, process.env.QUORIN_PHONE].filter(Boolean);
/** Where the newest programs are. With files of a deployment they are others, and a start leaves alone what another one serves. */
const place = own.length ? "dist/own" : "dist";
const both = ["wire", "tools", "vite.config.ts", "package-lock.json", ...own];
const ofClient = ["src", "public", "index.html", ...both];
const programs = {
  client: { sources: ofClient, entry: [] },
  service: { sources: ["service", ...both], entry: ["--ssr", "service/main.ts"] },
  /** The client in a phone app, whose native sides the journeys bring. */
  "native-client": { sources: [...ofClient, "e2e/native"], entry: ["--config", "e2e/native/vite.config.ts"] },
};

/** Changes with each file that is written, comes or goes. */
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

/** Builds one of the programs, unless its sources are those of its last build. */
export function buildProgram(name) {
  const { sources, entry } = programs[name];
  const folder = `${place}/${name}`;
  const note = (at) => `${at}/.sources`;
  const beyond = (at) => `${at}/.beyond`; // builds from before it was written are built anew
  const stateIn = (at) => stateOf([...sources, ...JSON.parse(readFileSync(beyond(at), "utf8"))]);
  if (existsSync(beyond(folder)) && readFileSync(note(folder), "utf8") === stateIn(folder)) return true;
  console.log(`Building the ${name} …`);
  // a build whose start was killed may still be writing into its own folder
  const coming = `${place}/coming/${process.pid}-${name}`;
  if (!bin("vite", "build", ...entry, "--mode", "standalone", "--outDir", coming, "--logLevel", "warn", "--bypass-lock"))
    return false;
  writeFileSync(note(coming), stateIn(coming));
  rmSync(folder, { recursive: true, force: true });
  renameSync(coming, folder);
  return true;
}

function build(names) {
  try {
    rmSync(`${place}/coming`, { recursive: true, force: true });
  } catch {} // the build of a killed start still writes there: a later start takes away what it leaves
  if (!names.every(buildProgram)) stop("The build failed.");
}

const running = "dist/running";

/** The programs for whoever runs them, in a folder that goes with this process: another start may build anew meanwhile. */
export function takePrograms(names = ["client", "service"]) {
  mkdirSync(running, { recursive: true });
  for (const id of readdirSync(running))
    if (id === `${process.pid}` || !arrival(id, running)) rmSync(join(running, id), { recursive: true, force: true });
  const taken = join(running, `${process.pid}`);
  for (const name of names)
    if (existsSync(`${place}/${name}`)) cpSync(`${place}/${name}`, join(taken, name), { recursive: true });
  process.once("exit", () => rmSync(taken, { recursive: true, force: true }));
  return taken;
}

/** Who copied Quorin as one user and starts it as another one can change none of these. */
function mustBeOurs() {
  for (const folder of [".", "node_modules", "dist", place, `${place}/client`, `${place}/service`, ".quorin"])
    try {
      if (existsSync(folder)) accessSync(folder, constants.W_OK);
    } catch {
      stop(
        `Quorin may not write into ${join(process.cwd(), folder)}: it belongs to another user. Start as that one, or use a copy of your own.`,
      );
    }
}

/** Installs what is missing, and builds. Another start in this folder waits meanwhile. Gives the folder of the programs to run. */
export async function setUp({ install = () => {}, builds = ["client", "service"] } = {}) {
  mustBeOurs();
  let programs = "";
  await alone(() => {
    installPackages();
    install();
    if (!builds.length) return;
    build(builds);
    programs = takePrograms(builds);
  });
  return programs;
}
