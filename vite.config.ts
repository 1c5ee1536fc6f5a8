import { readFileSync, realpathSync } from "node:fs";
import { resolve } from "node:path";
import { defineConfig } from "vite";
import { bundledScripts } from "./tools/bundledScripts.ts";
import { checkPhoneTypes } from "./tools/checkPhoneTypes.ts";
import { deploymentFaults, paletteFaults } from "./tools/deployment.ts";
import { deploymentValues } from "./tools/deploymentValues.ts";
import { hotReload } from "./tools/hotReload.ts";
import { installableApp } from "./tools/installableApp.ts";
import { moduleSizes } from "./tools/moduleSizes.ts";
import { outsideFileList } from "./tools/outsideFileList.ts";
import { pictures } from "./tools/pictures.ts";
import { pxToRem } from "./tools/pxToRem.ts";
import { separateSourceMaps } from "./tools/separateSourceMaps.ts";
import { splitFirstScreen } from "./tools/splitFirstScreen.ts";
import { theme } from "./tools/theme.ts";

/** Turns off two warnings: pictures take their time, and "use client" means nothing here. */
const checks = { bundlerTimings: false, moduleLevelDirective: false };

/**
 * `vite build` makes the client, `vite build --ssr` the local service.
 * `QUORIN_DEPLOYMENT` names a file with a deployment's own values; without `--mode standalone` the local ones are refused.
 * `QUORIN_PHONE` names the native sides of a phone app.
 */
export default defineConfig(({ command, mode, isSsrBuild }) => {
  const local = "wire/deployment.json";
  const file = resolve(process.env.QUORIN_DEPLOYMENT || local);
  const read = (name: string) => JSON.parse(readFileSync(name, "utf8"));
  const phone = resolve(process.env.QUORIN_PHONE || "src/app/ownPhone.ts");
  const own = read(file);
  const literal = (path: string) => path.replaceAll("$", "$$$$"); // `$` would refer to a part of the match
  const faults = command === "build" && mode !== "standalone" ? deploymentFaults(own, read(local)) : paletteFaults(own.palette);
  if (faults.length) {
    const advice = "Name a file with your own values in QUORIN_DEPLOYMENT: docs/real-service.md explains them.";
    throw new Error(`No build can have these values:\n  ${faults.join("\n  ")}\n${advice}`);
  }
  return {
    plugins: [
      theme(own.palette),
      pictures(own.palette.mainBrandColor),
      bundledScripts(),
      splitFirstScreen(),
      separateSourceMaps(),
      installableApp(),
      deploymentValues(own),
      outsideFileList(),
      moduleSizes(),
      checkPhoneTypes(process.env.QUORIN_PHONE),
      hotReload(),
    ],
    resolve: {
      alias: [
        { find: /^.*\/wire\/deployment\.json$/, replacement: literal(file) },
        { find: /^\.\/ownPhone$/, replacement: literal(phone) },
      ],
    },
    define: {
      "import.meta.env.IN_PHONE_APP": JSON.stringify(process.env.QUORIN_PHONE ? "yes" : ""),
      "import.meta.env.VOICE_ENGINE": JSON.stringify(own.voiceEngine),
    },
    css: { postcss: { plugins: [pxToRem] } },
    build: {
      outDir: "dist/release", // `npm start` serves another folder: tools/setup.mjs
      sourcemap: mode !== "standalone" && !isSsrBuild && "hidden",
      target: isSsrBuild ? "node20" : "es2023",
      emptyOutDir: true,
      license: !isSsrBuild && { fileName: "licenses.md" },
      modulePreload: { polyfill: false },
      reportCompressedSize: false,
      chunkSizeWarningLimit: 1300, // the voice provider's SDK, in builds that use it
      rolldownOptions: { checks },
    },
    worker: { rolldownOptions: { checks } }, // workers are builds of their own
    optimizeDeps: { exclude: ["@sqlite.org/sqlite-wasm"] },
    cacheDir: "dist/vite",
    server: {
      middlewareMode: true,
      fs: { allow: [".", realpathSync("node_modules"), file, phone] }, // Vite serves no other files outside this folder
      watch: { ignored: ["**/dist/**"] }, // a build's pages are no sources
    },
    appType: "custom",
  };
});
