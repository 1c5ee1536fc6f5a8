import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import type { Plugin } from "vite";

const helper = /vite\/preload-helper\.js$/;
const table = /const __vite__mapDeps=.*?m\.f=(\[.*?\]).*?;/;

/**
 * Moves Vite's lists of the files that each screen needs out of the scripts, because in the first
 * script they would grow with each screen. They become a file beside the entry script, which
 * `tools/bring.js` reads. The other code keeps its position in its row, on which source maps depend.
 */
export function needs(): Plugin {
  let brings = false;
  return {
    name: "needs",
    enforce: "pre",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    load: {
      filter: { id: helper },
      handler() {
        brings = true;
        return readFileSync("tools/bring.js", "utf8").replace("/src", resolve("src"));
      },
    },
    generateBundle: {
      order: "post",
      handler(_, bundle) {
        const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
        const files: string[] = [];
        const numberOf = (file: string) => (files.includes(file) ? files.indexOf(file) : files.push(file) - 1);
        const needed: Record<string, number[]> = {};
        for (const chunk of chunks) {
          const own: string[] = JSON.parse(table.exec(chunk.code)?.[1] ?? "[]");
          chunk.code = chunk.code.replace(table, "").replace(/__vite__mapDeps\(\[([\d,]*)\]\)/g, (call: string, list: string) => {
            if (chunk.isEntry) return "0".padEnd(call.length); // the page itself links the files for its start
            const all = list.split(",").map((at) => own[Number(at)] ?? "");
            const name = /([^/]{1,18})\.\w+$/.exec(all[0] ?? "")?.[1] ?? ""; // the script's name, which comes first, cut to fit
            needed[name] = all.map(numberOf);
            return JSON.stringify(name).padEnd(call.length);
          });
        }
        // or else later screens would appear without their styles
        if (!brings || !files.length || files.includes(""))
          this.error("This Vite writes in another way what its scripts need: tools/needs.ts has to learn it.");
        const entry = chunks.find((chunk) => chunk.isEntry)?.fileName ?? "";
        this.emitFile({ type: "asset", fileName: entry.replace(/js$/, "json"), source: JSON.stringify({ files, needed }) });
      },
    },
  };
}
