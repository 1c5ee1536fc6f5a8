import { existsSync, readFileSync, rmSync } from "node:fs";
import { installChromium } from "./chromium.mjs";
import { bin, build, installPackages, run } from "./setup.mjs";

installPackages();
installChromium();
build();

const reports = { unit: "dist/unit.json", journeys: "dist/journeys.json" };
process.env.PLAYWRIGHT_JSON_OUTPUT_NAME = reports.journeys;
for (const file of Object.values(reports)) rmSync(file, { force: true });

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

/** Nothing, when the step broke before its report. */
const read = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, "utf8")) : {});
const { numPassedTests = 0, numFailedTests = 0 } = read(reports.unit);
const { expected = 0, flaky = 0, unexpected = 0 } = read(reports.journeys).stats ?? {};
console.log(failed.length ? `\nFailed: ${failed.join(", ")}` : "\nAll is well.");
console.log(`${numPassedTests + expected + flaky} passed, ${numFailedTests + unexpected} failed`);
process.exit(failed.length ? 1 : 0);
