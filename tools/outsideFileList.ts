import { writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import type { Plugin } from "vite";

const ours = /^(src|service|wire|tools|public|node_modules|\.\.\/[^.].*node_modules)\//;

/**
 * Writes a list of the files of a build from outside the app's own folders, such as
 * a phone's native side. `buildProgram` checks whether they have changed.
 */
export function outsideFileList(): Plugin {
  return {
    name: "outside-files",
    apply: ({ mode }, { command }) => command === "build" && mode === "standalone",
    writeBundle({ dir = "" }) {
      const files = [...this.getModuleIds()].flatMap((id) => (id.startsWith("/") ? relative("", id.replace(/\?.*/, "")) : []));
      writeFileSync(join(dir, ".outside"), JSON.stringify(files.filter((file) => !ours.test(file))));
    },
  };
}
