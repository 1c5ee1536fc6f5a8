import { writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import type { Plugin } from "vite";

const ours = /^(src|service|wire|tools|public|node_modules|\.\.\/[^.].*node_modules)\//;

/** Lists what a build took from outside the app's own folders, as a phone's native sides do: a start looks whether it has changed. */
export function beyond(): Plugin {
  return {
    name: "beyond",
    apply: ({ mode }, { command }) => command === "build" && mode === "standalone",
    writeBundle({ dir = "" }) {
      const files = [...this.getModuleIds()].flatMap((id) => (id.startsWith("/") ? relative("", id.replace(/\?.*/, "")) : []));
      writeFileSync(join(dir, ".beyond"), JSON.stringify(files.filter((file) => !ours.test(file))));
    },
  };
}
