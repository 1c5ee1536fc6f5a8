import { spawnSync } from "node:child_process";
import { apt, findProgram } from "./chromium.mjs";

/** Browsers with engines of their own, as Debian packs them. */
const others = { "firefox-esr": "firefox-esr", WebKitWebDriver: "webkit2gtk-driver xvfb" };
const seconds = 120;

/** Journeys in them are a gain, no must: what cannot be installed in time is left out. */
export function installOthers() {
  for (const [program, packages] of Object.entries(others)) {
    if (findProgram(program)) continue;
    console.log(`Installing ${program} …`);
    const install = (options) => `${apt} install -y --no-install-recommends --no-remove ${options} ${packages} >/dev/null`;
    // only the download may take long, and no half-installed package stays behind when it is stopped
    const download = install("--download-only");
    const orAfterUpdate = `${download} || { ${apt} update && ${download}; }`; // a new machine has no lists yet
    const load = process.getuid?.() === 0 && spawnSync("sh", ["-c", orAfterUpdate], { timeout: seconds * 1000 });
    if (load?.status === 0) spawnSync("sh", ["-c", install("")], { stdio: "inherit", timeout: 2 * seconds * 1000 });
    if (!findProgram(program)) console.log(`${program} cannot be installed here: its journey is left out.`);
  }
}
