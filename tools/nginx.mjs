import { spawnSync } from "node:child_process";
import { existsSync, mkdirSync, rmSync } from "node:fs";
import { resolve } from "node:path";
import { apt, findProgram } from "./chromium.mjs";

const folder = resolve("dist/nginx");
const unpacked = `${folder}/usr/sbin/nginx`;

/** The nginx for the journey that checks the setup in docs/real-service.md. */
export const nginx = () => findProgram("nginx") ?? (existsSync(unpacked) ? unpacked : undefined);

const download = `${apt} download nginx nginx-common`;
const unpack = "for file in *.deb; do dpkg -x $file . || exit 1; done";

/** Unpacks Debian's package without installing it, because an installed nginx would start and take port 80. */
export function fetchNginx() {
  if (nginx()) return;
  console.log("Fetching nginx …");
  mkdirSync(folder, { recursive: true });
  const script = `{ ${download} || { ${apt} update && ${download}; }; } && ${unpack}`;
  const { status } = spawnSync("sh", ["-c", script], { cwd: folder, stdio: "ignore", timeout: 120_000 });
  const works = status === 0 && spawnSync(unpacked, ["-v"]).status === 0;
  if (works) return;
  rmSync(folder, { recursive: true });
  console.log("nginx cannot be had here: its journey is left out.");
}
