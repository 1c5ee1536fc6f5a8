import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

/** `public/web/frame.html` obeys the app alone: a build tells it at which domains that may stand. */
export const ownDomains = (domains: string[]): Plugin => ({
  name: "ownDomains",
  apply: (config, { command }) => command === "build" && !config.build?.ssr,
  writeBundle({ dir = "" }) {
    const file = join(dir, "web/frame.html");
    writeFileSync(file, readFileSync(file, "utf8").replace(/(?<=const ownDomains = )\[.*?\]/, JSON.stringify(domains)));
  },
});
