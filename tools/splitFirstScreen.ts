import { resolve } from "node:path/posix";
import type { Plugin, Rolldown } from "vite";

const entry = resolve("src/entry.ts");
const main = resolve("src/main.tsx");

/**
 * Puts a module and its static imports into one chunk, because many small ones would wait for each other on a slow connection.
 */
function chunkOf(start: string, name: string, priority: number): Rolldown.CodeSplittingGroup {
  const needed = new Set([start]);
  return {
    priority,
    name(id, graph) {
      if (needed.size === 1)
        for (const file of needed) for (const other of graph.getModuleInfo(file)?.importedIds ?? []) needed.add(other);
      return id !== entry && needed.has(id) ? name : null; // the entry script stays alone, as its name identifies the build
    },
  };
}

/**
 * Splits the first screen into two chunks that load in parallel: a
 * small one that already reads the device's settings, and the rest.
 */
export function splitFirstScreen(): Plugin {
  const common = { name: "common", minShareCount: 4, priority: 0 }; // or else a screen would load dozens of small files
  const groups = [chunkOf(entry, "settings", 2), chunkOf(main, "first", 1), common];
  return {
    name: "first-screen",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
    transformIndexHtml: {
      order: "post",
      handler(_, { bundle }) {
        const first = Object.values(bundle ?? {}).find((file) => file.type === "chunk" && file.name === "first");
        if (first?.type !== "chunk") return [];
        const link = (rel: string, file: string) => ({
          tag: "link",
          attrs: { rel, crossorigin: true, href: `/${file}` },
          injectTo: "head" as const, // placed after the script with the settings
        });
        const styles = [...(first.viteMetadata?.importedCss ?? [])];
        const scripts = [first.fileName, ...first.imports.filter((file) => !/settings|index/.test(file))];
        return [...styles.map((file) => link("stylesheet", file)), ...scripts.map((file) => link("modulepreload", file))];
      },
    },
  };
}
