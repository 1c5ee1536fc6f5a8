import { writeFileSync } from "node:fs";
import { join, relative } from "node:path";
import type { Plugin } from "vite";

/** Lists how large each module is in the scripts of a build. A journey names the largest ones when the first screen grows. */
export function moduleSizes(): Plugin {
  return {
    name: "module-sizes",
    apply: ({ mode, build }, { command }) => command === "build" && mode === "standalone" && !build?.ssr,
    writeBundle({ dir = "" }, bundle) {
      const sizes = Object.values(bundle).flatMap((file) =>
        file.type === "chunk"
          ? Object.entries(file.modules).map(([id, { renderedLength }]) => [file.fileName, relative("", id), renderedLength])
          : [],
      );
      writeFileSync(join(dir, ".sizes"), JSON.stringify(sizes));
    },
  };
}
