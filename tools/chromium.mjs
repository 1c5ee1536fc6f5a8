import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";
import { run, stop } from "./setup.mjs";

const names = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];

/** The browser that the setting CHROMIUM names, or the first one on PATH. */
export function chromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const places = (process.env.PATH ?? "").split(delimiter).flatMap((folder) => names.map((name) => join(folder, name)));
  return places.find(isProgram);
}

function isProgram(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Journeys need a browser. Debian has one in its packages; elsewhere Playwright brings its own. */
export function installChromium() {
  const found = chromium();
  if (found && !isProgram(found)) stop(`The setting CHROMIUM names ${found}, and there is no program.`);
  if (found) return;
  console.log("Installing Chromium …");
  const mayInstall = process.getuid?.() === 0 && run("sh", "-c", "command -v apt-get >/dev/null");
  if (
    mayInstall &&
    run("sh", "-c", "apt-get -qq update && apt-get -qq install -y --no-install-recommends chromium fonts-noto-cjk >/dev/null")
  )
    return;
  if (run("node_modules/.bin/playwright", "install", "chromium")) return;
  stop("The journeys need Chromium: install it, or name one in the setting CHROMIUM.");
}
