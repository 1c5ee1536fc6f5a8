import { spawnSync } from "node:child_process";
import { apt, findProgram } from "./chromium.mjs";

/** Browsers with other engines: the program to look for, and Debian's packages for it. */
const others = { "firefox-esr": "firefox-esr", WebKitWebDriver: "webkit2gtk-driver xvfb" };
const seconds = 120;

/** Installs the other browsers if possible. Their journeys are optional, so a failed or slow installation is skipped. */
export function installOthers() {
  for (const [program, packages] of Object.entries(others)) {
    if (findProgram(program)) continue;
    console.log(`Installing ${program} …`);
    const install = (options) => `${apt} install -y --no-install-recommends --no-remove ${options} ${packages} >/dev/null`;
    // only the download has a short time limit, because an interrupted installation would leave broken packages
    const download = install("--download-only");
    const orAfterUpdate = `${download} || { ${apt} update && ${download}; }`; // a new machine has no package lists yet
    const load = process.getuid?.() === 0 && spawnSync("sh", ["-c", orAfterUpdate], { timeout: seconds * 1000 });
    if (load?.status === 0) spawnSync("sh", ["-c", install("")], { stdio: "inherit", timeout: 2 * seconds * 1000 });
    if (!findProgram(program)) console.log(`${program} cannot be installed here: its journey is left out.`);
  }
}
