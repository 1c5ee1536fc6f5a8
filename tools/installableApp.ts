import { appendFileSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";
import sharp from "sharp";
import type { Plugin, Rolldown } from "vite";

/** Whether a file contains the voice provider's large SDK. It loads with the first room, call or game, not in advance. */
const isVoiceSdk = (file?: Rolldown.OutputBundle[string]) =>
  file?.type === "chunk" && file.moduleIds.some((id) => id.includes("/agora-rtc-sdk-ng/"));

const [toBrotli, toGzip] = [promisify(brotliCompress), promisify(gzip)];

/** Makes the client installable: adds icons and a service worker. Compresses text files and wasm. */
export function installableApp(): Plugin {
  return {
    name: "installable-app",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    async writeBundle({ dir = "" }, bundle) {
      const files = Object.keys(bundle).filter((file) => !/\.(html|md)$/.test(file));
      const entry = Object.values(bundle).find((file) => file.type === "chunk" && file.isEntry);
      const needed = files.filter((file) => !file.endsWith(".webp") && !isVoiceSdk(bundle[file]));
      const size = needed.reduce((sum, file) => sum + statSync(join(dir, file)).size, 0);
      const build = { name: `/${entry?.fileName}`, files: needed.map((file) => `/${file}`), size };
      writeFileSync(
        join(dir, "sw.js"),
        `const build = ${JSON.stringify(build)};\n${readFileSync("tools/serviceWorker.js", "utf8")}`,
      );

      // adds licenses to the file in which Vite has already listed those of the scripts' packages
      const texts = [
        "NOTICE.md",
        "node_modules/@fontsource/nunito-sans/LICENSE",
        "node_modules/@sqlite.org/sqlite-wasm/LICENSE.md",
      ];
      for (const file of texts) appendFileSync(join(dir, "licenses.md"), `\n\n${readFileSync(file, "utf8")}`);

      const icon = readFileSync("public/icon.svg", "utf8");
      const paint = (svg: string, width: number, name: string) =>
        sharp(Buffer.from(svg)).resize(width).png().toFile(join(dir, name));
      const small = async (file: string) => {
        const params = { [constants.BROTLI_PARAM_QUALITY]: file.endsWith(".wasm") ? 5 : 11 };
        const whole = readFileSync(join(dir, file));
        writeFileSync(join(dir, `${file}.br`), await toBrotli(whole, { params }));
        writeFileSync(join(dir, `${file}.gz`), await toGzip(whole, { level: 9 }));
      };
      await Promise.all([
        paint(icon, 192, "icon-192.png"),
        paint(icon, 512, "icon-512.png"),
        paint(icon.replace(/ rx="\d+"/, ""), 512, "icon-full.png"), // square, as phones cut their own shape
        ...[...files, "sw.js"].filter((file) => /\.(js|css|svg|wasm)$/.test(file)).map(small),
      ]);
    },
  };
}
