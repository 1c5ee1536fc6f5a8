import { readdirSync } from "node:fs";
import { installChromium } from "./chromium.mjs";
import { pace } from "./pace.mjs";
import { setUp } from "./setup.mjs";

await setUp({ install: installChromium });

const { createServer } = await import("vite"); // there is none before the packages are
process.env.NODE_ENV = "production";
const wanted = process.argv[2] ?? "";
const vite = await createServer({ server: { middlewareMode: true, ws: false }, appType: "custom", logLevel: "error" });
await vite.ssrLoadModule("/tools/testSetup.ts");
const round = (value) => (value < 10 ? Number(value.toPrecision(2)) : Math.round(value)).toLocaleString("en");
process.on("unhandledRejection", console.error); // a file that broke off may have asked its service for more
/** Each figure that broke its limit. */
const missed = [];
const broken = [];

/** What one file measures, or nothing: those after it are run all the same. */
const measured = async (file) => {
  try {
    const { default: measure } = await vite.ssrLoadModule(`/bench/${file}`);
    return await measure();
  } catch (error) {
    console.error(error);
    broken.push(file);
    return [];
  }
};

for (const file of readdirSync("bench").filter((file) => file.endsWith(".ts") && file !== "figure.ts" && file.includes(wanted))) {
  console.log(`\n${file.replace(".ts", "").replace(/[A-Z]/g, (letter) => ` ${letter.toLowerCase()}`)}`);
  const before = pace();
  const figures = await measured(file);
  const times = (before + pace()) / 2;
  for (const { name, value, unit, limit, waits = 0, least, others = {} } of figures) {
    const most = /^m?s$/.test(unit) ? waits + (limit - waits) * times : limit;
    const beside = Object.entries(others).map(([other, figure]) => `${other} ${round(figure)}`);
    if (limit !== undefined) beside.push(`${value > most ? "OVER" : "within"} its limit of ${round(most)}`);
    if (least !== undefined) beside.push(`${value < least ? "UNDER" : "at least"} ${least}`);
    if (value > most || value < least) missed.push(`${file}: ${name}, ${round(value)} ${unit}`);
    console.log(`  ${name.padEnd(52)}${`${round(value)} ${unit}`.padStart(14)}   ${beside.join(", ")}`);
  }
}
await vite.close();
if (missed.length) console.error(`\nBeyond their limits:\n  ${missed.join("\n  ")}`);
if (broken.length) console.error(`\nBroke off: ${broken.join(", ")}`);
process.exit(missed.length || broken.length ? 1 : 0);
