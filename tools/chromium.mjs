import { accessSync, constants, statSync } from "node:fs";
import { delimiter, join } from "node:path";
import { exitWithMessage, run, runPackageBin } from "./setup.mjs";

const names = ["chromium-headless-shell", "chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** The path of the first of these programs that is on the PATH. */
export function findProgram(...names) {
  const folders = (process.env.PATH ?? "").split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isProgram);
}

/** The browser named by the variable CHROMIUM, or the best one on the PATH. */
export const chromium = () => process.env.CHROMIUM || findProgram(...names);

function isProgram(file) {
  try {
    accessSync(file, constants.X_OK);
    return statSync(file).isFile();
  } catch {
    return false;
  }
}

export const apt = "DEBIAN_FRONTEND=noninteractive apt-get -qq -o Acquire::Retries=0 -o Acquire::http::Timeout=10";
const packages = "chromium-headless-shell fonts-noto-cjk";

/**
 * Installs a browser for the journeys, which take half the time in a headless
 * shell. Uses Debian's package if possible, else Playwright's download.
 */
export function installChromium() {
  const found = chromium();
  if (found && !isProgram(found))
    exitWithMessage(
      `The setting CHROMIUM names ${found}, which is not a program. In a Mac's Chromium.app, that is Contents/MacOS/Chromium.`,
    );
  if (process.env.CHROMIUM || found?.endsWith(names[0])) return;
  const mayInstall = process.getuid?.() === 0 && run("sh", "-c", "command -v apt-get >/dev/null");
  if (found && !mayInstall) return;
  console.log("Installing Chromium …");
  const install = `${apt} update && ${apt} install -y --no-install-recommends --no-remove ${packages} >/dev/null`;
  if ((mayInstall && run("sh", "-c", install)) || found) return;
  if (runPackageBin("playwright", "install", "--only-shell", "chromium")) return;
  exitWithMessage("The journeys need Chromium: install it, or name one in the setting CHROMIUM.");
}
