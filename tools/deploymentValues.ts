import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

const inHtml = (text: string) => text.replaceAll("&", "&amp;").replaceAll("<", "&lt;");

/**
 * Writes a deployment's own values into files that the app's scripts do not create: its name into the page
 * and the manifest, and its domains into the pages on other hosts, which accept messages only from there.
 */
export const deploymentValues = ({ appName, ownDomains }: { appName: string; ownDomains: string[] }): Plugin => ({
  name: "deployment-values",
  apply: (config) => !config.build?.ssr,
  transformIndexHtml: (html) => html.replace(/(?<=<title>).*(?=<)/, () => inHtml(appName)),
  writeBundle({ dir = "" }) {
    const change = (name: string, by: (text: string) => string) => {
      const file = join(dir, name);
      writeFileSync(file, by(readFileSync(file, "utf8")));
    };
    change("manifest.webmanifest", (text) => JSON.stringify({ ...JSON.parse(text), name: appName, short_name: appName }));
    for (const name of ["web/frame.html", "game/host.js"])
      change(name, (text) => text.replace(/(?<=const ownDomains = )\[.*?\]/, () => JSON.stringify(ownDomains)));
  },
});
