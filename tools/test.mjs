import { existsSync, readdirSync, readFileSync, rmSync } from "node:fs";
import { relative } from "node:path";
import { installChromium } from "./chromium.mjs";
import { fetchNginx } from "./nginx.mjs";
import { installOthers } from "./otherBrowsers.mjs";
import { deploymentFiles, exitWithMessage, run, runPackageBin, setUp } from "./setup.mjs";

// `npm test queue chat` runs all checks, and the tests with one of these words in their path. Options are passed to the journeys.
const words = process.argv.slice(2).filter((word) => !word.startsWith("-"));
const options = process.argv.slice(2).filter((word) => word.startsWith("-"));
const tests = ["src", "service", "tools", "e2e"]
  .flatMap((folder) => readdirSync(folder, { recursive: true }).map((file) => `${folder}/${file.replaceAll("\\", "/")}`))
  .filter((file) => words.some((word) => file.toLowerCase().includes(word.toLowerCase())));
const units = tests.filter((file) => /\.test\.tsx?$/.test(file));
const journeys = tests.filter((file) => file.endsWith(".journey.ts"));
if (words.length && !units.length && !journeys.length) exitWithMessage(`No test has ${words.join(" or ")} in its path.`);

const plays = !words.length || journeys.length > 0;
if (plays && deploymentFiles.length)
  exitWithMessage("Journeys play with the local service's own values: unset QUORIN_DEPLOYMENT and QUORIN_PHONE.");
const inPhoneApp = !words.length || journeys.some((file) => /"@(native|iphone)"/.test(readFileSync(file, "utf8")));
const playsIn = (folder) => !words.length || journeys.some((file) => file.startsWith(folder));
const programs = await setUp({
  install() {
    if (plays) installChromium();
    if (playsIn("e2e/others/")) installOthers();
    if (playsIn("e2e/deployment/")) fetchNginx();
  },
  builds: plays
    ? ["client", "service", ...(inPhoneApp ? ["native-client"] : []), ...(playsIn("e2e/agora/") ? ["agora-client"] : [])]
    : [],
});

process.env.QUORIN_PROGRAMS = programs;
const reports = { unit: "dist/unit.json", journeys: "dist/journeys.json" };
process.env.PLAYWRIGHT_JSON_OUTPUT_NAME = reports.journeys;
for (const file of Object.values(reports)) rmSync(file, { force: true });

const checks = {
  types: () => runPackageBin("tsc"),
  lint: () => runPackageBin("biome", "check", "--error-on-warnings"),
  "lint with types": () => runPackageBin("oxlint"),
  arrows: () => run(process.execPath, "tools/arrows.mjs"),
  "unused exports": () => runPackageBin("knip"),
};
/** These tests always run, because they check the files of many folders, as the linter does. */
const always = ["tools/", "service/kept.test.ts", "service/answers.test.ts", "service/areas/talk/texts.test.ts"];
const chosen = words.length ? [...always, ...units] : [];
const unitTests = () =>
  runPackageBin(
    "vitest",
    "run",
    "--silent=passed-only",
    "--reporter=default",
    "--reporter=json",
    `--outputFile=${reports.unit}`,
    ...chosen,
  );
const playJourneys = () => runPackageBin("playwright", "test", "--reporter=list,json", ...options, ...journeys);
const steps = {
  ...checks, // first, because tests run in spite of type errors
  "unit tests": unitTests,
  ...(plays && { journeys: playJourneys }),
};

const failed = Object.entries(steps).flatMap(([name, step]) => {
  console.log(`\n— ${name}`);
  return step() ? [] : [name];
});

/** Reads a report. Empty if the step failed before it wrote one. */
const read = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, "utf8")) : {});
const { numPassedTests = 0, numFailedTests = 0, testResults = [] } = read(reports.unit);
const failedUnits = testResults.flatMap(({ name, message, assertionResults }) => {
  const lines = assertionResults.filter(({ status }) => status === "failed");
  const file = relative(".", name);
  if (message && !lines.length) return [`${file}: ${message}`]; // the file itself failed to load
  return lines.map(({ fullName, failureMessages }) => `${file} › ${fullName}\n  ${failureMessages[0]?.split("\n", 1)}`);
});
const played = read(reports.journeys);
const { expected = 0, flaky = 0, unexpected = 0, skipped = 0 } = played.stats ?? {};
const journeysThat = (ended, { specs = [], suites = [] }) => [
  ...specs.filter(({ tests }) => tests.some(({ status }) => status === ended)),
  ...suites.flatMap((suite) => journeysThat(ended, suite)),
];
/** A journey's place and name, and the trace of its last failure: `npx playwright show-trace PATH` shows it. */
const describe = ({ file, line, title, tests }) => {
  const attachments = tests.flatMap(({ results }) => results.flatMap(({ attachments }) => attachments));
  const trace = attachments.findLast(({ name }) => name === "trace");
  return `e2e/${file}:${line} ${title}${trace ? `\n  ${relative(".", trace.path)}` : ""}`;
};
console.log(failed.length ? `\nFailed: ${failed.join(", ")}` : "\nAll is well.");
// at the end, because some systems keep only the last part of the output
for (const unit of failedUnits) console.log(`Failed: ${unit}`);
for (const journey of journeysThat("unexpected", played)) console.log(`Failed: ${describe(journey)}`);
// failed at first, and passed when repeated
for (const journey of journeysThat("flaky", played)) console.log(`Shaky: ${describe(journey)}`);
const rest = skipped ? `, ${skipped} skipped` : "";
console.log(`${numPassedTests + expected + flaky} passed, ${numFailedTests + unexpected} failed${rest}`);
process.exit(failed.length ? 1 : 0);
