import { mkdirSync, rmSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import type { Plugin } from "vite";

/**
 * Moves source maps, which contain the whole source, out of the public
 * build into a folder beside it. They are for reading crash reports.
 */
export function separateSourceMaps(): Plugin {
  return {
    name: "maps-apart",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    generateBundle: {
      order: "post",
      handler({ dir = "" }, bundle) {
        const folder = `${dir}-maps`;
        rmSync(folder, { recursive: true, force: true });
        for (const [name, file] of Object.entries(bundle)) {
          if (file.type !== "asset" || !name.endsWith(".map")) continue;
          delete bundle[name];
          mkdirSync(dirname(join(folder, name)), { recursive: true });
          writeFileSync(join(folder, name), file.source);
        }
      },
    },
  };
}
