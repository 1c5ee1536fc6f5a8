import { resolve } from "node:path/posix";
import type { Rolldown } from "vite";

const entry = resolve("src/main.tsx");

/**
 * All that the first screen needs, in one chunk: ten small ones would wait for each other on a phone's line.
 * The entry stays outside: its name is the build's.
 */
export function firstScreen(): Rolldown.CodeSplittingGroup {
  const needed = new Set([entry]);
  return {
    name(id, graph) {
      if (needed.size === 1)
        for (const file of needed) for (const other of graph.getModuleInfo(file)?.importedIds ?? []) needed.add(other);
      return id !== entry && needed.has(id) ? "first" : null;
    },
  };
}
