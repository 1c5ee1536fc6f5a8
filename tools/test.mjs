import { readFileSync, rmSync } from "node:fs";
import { installChromium } from "./chromium.mjs";
import { bin, build, installPackages, run } from "./setup.mjs";

installPackages();
installChromium();
build();

const reports = { unit: "dist/unit.json", journeys: "dist/journeys.json" };
process.env.PLAYWRIGHT_JSON_OUTPUT_NAME = reports.journeys;
for (const file of Object.values(reports)) rmSync(file, { force: true });

const read = (file) => JSON.parse(readFileSync(file, "utf8"));
const steps = {
  types: () => bin("tsc"),
  lint: () => bin("biome", "check", "--error-on-warnings"),
  arrows: () => run(process.execPath, "tools/arrows.mjs"),
  "unit tests": () => bin("vitest", "run", "--reporter=default", "--reporter=json", `--outputFile=${reports.unit}`),
  journeys: () => bin("playwright", "test", "--reporter=list,json", ...process.argv.slice(2)),
};

const failed = Object.entries(steps).flatMap(([name, step]) => {
  console.log(`\n— ${name}`);
  return step() ? [] : [name];
});

const unit = read(reports.unit);
const { stats } = read(reports.journeys);
const passed = unit.numPassedTests + stats.expected + stats.flaky;
console.log(failed.length ? `\nFailed: ${failed.join(", ")}` : "\nAll is well.");
console.log(`${passed} passed, ${unit.numFailedTests + stats.unexpected} failed`);
process.exit(failed.length ? 1 : 0);
