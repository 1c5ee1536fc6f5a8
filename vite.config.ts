import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { defineConfig } from "vite";
import { bundled } from "./tools/bundled.ts";
import { firstScreen } from "./tools/firstScreen.ts";
import { hot } from "./tools/hot.ts";
import { installable } from "./tools/installable.ts";
import { needs } from "./tools/needs.ts";
import { pictures } from "./tools/pictures.ts";
import { textSize } from "./tools/textSize.ts";

/** Making pictures takes its time, and "use client" means nothing here. */
const checks = { bundlerTimings: false, moduleLevelDirective: false };

/**
 * `vite build` makes the client, `vite build --ssr` the local service.
 * `QUORIN_DEPLOYMENT` names a file with a deployment's own values; without `--mode standalone` the local ones are refused.
 */
export default defineConfig(({ command, mode, isSsrBuild }) => {
  const file = resolve(process.env.QUORIN_DEPLOYMENT ?? "wire/deployment.json");
  if (command === "build" && mode !== "standalone" && JSON.parse(readFileSync(file, "utf8")).local) {
    throw new Error(
      "These deployment values are the local service's. Name a file with your own in QUORIN_DEPLOYMENT (see the README).",
    );
  }
  return {
    plugins: [pictures(), bundled(), firstScreen(), needs(), installable(), hot()],
    resolve: { alias: [{ find: /^.*\/wire\/deployment\.json$/, replacement: file }] },
    css: { postcss: { plugins: [textSize] } },
    build: {
      outDir: isSsrBuild ? "dist/service" : "dist/client",
      target: isSsrBuild ? "node20" : "es2023",
      emptyOutDir: true,
      license: !isSsrBuild && { fileName: "licenses.md" },
      modulePreload: { polyfill: false },
      reportCompressedSize: false,
      rolldownOptions: { checks },
    },
    worker: { rolldownOptions: { checks } }, // workers are builds of their own
    optimizeDeps: { exclude: ["@sqlite.org/sqlite-wasm"] },
    server: { middlewareMode: true },
    appType: "custom",
  };
});
