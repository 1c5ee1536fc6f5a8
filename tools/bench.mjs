import { readdirSync } from "node:fs";
import { installChromium } from "./chromium.mjs";
import { slowdownFactor } from "./pace.mjs";
import { setUp } from "./setup.mjs";

await setUp({ install: installChromium });

const { createServer } = await import("vite"); // only available after `setUp` has installed the packages
process.env.NODE_ENV = "production";
const wanted = process.argv[2] ?? "";
const vite = await createServer({ server: { middlewareMode: true, ws: false }, appType: "custom", logLevel: "error" });
await vite.ssrLoadModule("/tools/testSetup.ts");
const round = (value) => (value < 10 ? Number(value.toPrecision(2)) : Math.round(value)).toLocaleString("en");
process.on("unhandledRejection", console.error); // a measurement that failed may leave requests behind
const broken = new Set();

/** Runs one file and returns its figures. If it fails, returns none, and the next files still run. */
const measured = async (file) => {
  try {
    const { default: measure } = await vite.ssrLoadModule(`/bench/${file}`);
    return await measure();
  } catch (error) {
    console.error(error);
    broken.add(file);
    return [];
  }
};

/** Prints a file's figures, and returns those beyond their limits. */
async function run(file) {
  console.log(`\n${file.replace(".ts", "").replace(/[A-Z]/g, (letter) => ` ${letter.toLowerCase()}`)}`);
  const missed = [];
  const before = slowdownFactor();
  const figures = await measured(file);
  const times = (before + slowdownFactor()) / 2;
  for (const { name, value, unit, limit, waits = 0, min, others = {} } of figures) {
    const max = /^m?s$/.test(unit) ? waits + (limit - waits) * times : limit;
    const beside = Object.entries(others).map(([other, figure]) => `${other} ${round(figure)}`);
    if (limit !== undefined) beside.push(`${value > max ? "OVER" : "within"} its limit of ${round(max)}`);
    if (min !== undefined) beside.push(`${value < min ? "UNDER" : "at least"} ${min}`);
    if (value > max || value < min) missed.push({ file, name, figure: `${round(value)} ${unit}` });
    console.log(`  ${name.padEnd(52)}${`${round(value)} ${unit}`.padStart(14)}   ${beside.join(", ")}`);
  }
  return missed;
}

async function runAll(files) {
  const missed = [];
  for (const file of files) missed.push(...(await run(file)));
  return missed;
}

const files = readdirSync("bench").filter((file) => file.endsWith(".ts") && file !== "figure.ts" && file.includes(wanted));
const once = await runAll(files);
if (once.length) console.log("\nOnce more, as a machine may have been busy:");
vite.environments.ssr.moduleGraph.invalidateAll(); // reloads all modules, so that the second run starts with an empty world
const twice = await runAll(new Set(once.map(({ file }) => file)));
const missed = twice.filter((one) => once.some(({ file, name }) => file === one.file && name === one.name));
await vite.close();
if (missed.length)
  console.error("\nBeyond their limits, twice:", ...missed.map(({ file, name, figure }) => `\n  ${file}: ${name}, ${figure}`));
if (broken.size) console.error(`\nBroke off: ${[...broken].join(", ")}`);
process.exit(missed.length || broken.size ? 1 : 0);
