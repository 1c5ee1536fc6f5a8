import { build, type Plugin, type Rolldown } from "vite";

/** Supports `import script from "./page.ts?bundled"`: the text of a script for a separate page, bundled with all its imports. */
export function bundledScripts(): Plugin {
  return {
    name: "bundled-scripts",
    enforce: "pre",
    async load(id) {
      if (!id.endsWith("?bundled")) return null;
      const entry = id.slice(0, -"?bundled".length);
      const built = await build({
        configFile: false,
        publicDir: false,
        logLevel: "warn",
        build: {
          write: false,
          target: "es2023",
          minify: true,
          lib: { entry, formats: ["iife"], name: "page" },
          rolldownOptions: { checks: { bundlerTimings: false } },
        },
      });
      const [script] = (built as Rolldown.RolldownOutput[])[0]?.output ?? [];
      return `export default ${JSON.stringify(script?.type === "chunk" ? script.code : "")}`;
    },
  };
}
