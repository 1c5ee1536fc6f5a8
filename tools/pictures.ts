import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";
import sharp from "sharp";
import type { Plugin } from "vite";
import { discColorsFor } from "./inks.ts";

const at = (path: string) => fileURLToPath(import.meta.resolve(path));
let icons: Record<string, { body: string }> | undefined;

function iconOf(name: string): string | undefined {
  icons ??= JSON.parse(readFileSync(at("@iconify-json/mingcute/icons.json"), "utf8")).icons;
  return icons?.[name]?.body;
}

const address = (svg: string) => `data:image/svg+xml,${svg.replace(/["#%<>\n]/g, encodeURIComponent)}`;
const webp = (source: Buffer) => `data:image/webp;base64,${source.toString("base64")}`;

/**
 * A drawing of ours as a data URL. An animation also gets its first frame,
 * after a line break, which `Picture` shows to users who prefer reduced motion.
 */
async function drawing(file: string, ink: string) {
  if (!file.endsWith(".webp")) return address(readFileSync(file, "utf8")) + ink;
  const { pages = 1 } = await sharp(file).metadata();
  const still = pages > 1 ? `\n${webp(await sharp(file).toBuffer())}${ink}` : "";
  return webp(readFileSync(file)) + ink + still;
}

const draw = (box: string | number, art: string) =>
  address(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${box} ${box}">${art}</svg>`);

/** A picture from the 3D emoji set, at three times its size for the sharpest screens. */
async function thing(emoji: string, size: number) {
  const code = [...emoji].map((c) => c.codePointAt(0)?.toString(16)).join("-");
  const source = sharp(at(`@lobehub/fluent-emoji-3d/assets/${code}.webp`)).resize(size * 3);
  return webp(await source.webp({ quality: 80, alphaQuality: 80 }).toBuffer());
}

/** The icon colour and the gradient of the discs in the brand's colour. */
const ourDiscs = { brand: "#fff on #CF84FF #9956D4", "brand-soft": "#fff on #EBDDFF #B98CF2" };

/**
 * Turns an entry of a `pictures.json` into a data URL: an icon (`mic-fill`, `fire-fill amber`), an emoji (`🎁 24`),
 * one of both on a disc (`👋 40 on #FFE9CB #FFC98A 60`, `lock-fill 32 on brand 72`), or a drawing of ours (`./waves.svg brand`).
 * Animations and scenes with many details (`./village.svg webp`) become WebP, because browsers need long to paint them as SVG.
 * A result that ends in `#role` is a mask for that colour of the theme.
 */
async function picture(line: string, folder: string): Promise<string> {
  const [[name = "", size, color = "#fff"] = [], [from, to, disc] = []] = line.split(" on ").map((part) => part.split(" "));
  if (size === "webp") return webp(await sharp(join(folder, name)).webp({ quality: 90 }).toBuffer());
  if (name.startsWith("./")) return drawing(join(folder, name), size ? `#${size}` : "");
  const icon = iconOf(name);
  if (!icon && /^[\x20-\x7e]+$/.test(name)) throw new Error(`No icon is called ${name}`);
  if (!disc) return icon ? `${draw(24, icon)}#${size ?? "text"}` : thing(name, Number(size ?? 24));
  const side = Number(disc);
  const wide = Number(size);
  const place = `x="${(side - wide) / 2}" y="${(side - wide) / 2}" width="${wide}" height="${wide}"`;
  const art = icon
    ? `<svg ${place} viewBox="0 0 24 24" color="${color}">${icon}</svg>`
    : `<image ${place} href="${await thing(name, wide)}"/>`;
  const ground = `<linearGradient id="g" x2=".3" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;
  return draw(disc, `${ground}<circle cx="50%" cy="50%" r="50%" fill="url(#g)"/>${art}`);
}

/**
 * Creates the pictures named in each `pictures.json`. A build stores them as files,
 * so that they do not enlarge the scripts. `brand`: an edition's own brand colour.
 */
export function pictures(brand?: string): Plugin {
  const discs = brand ? discColorsFor(brand) : ourDiscs;
  let files = false;
  return {
    name: "pictures",
    enforce: "pre",
    configResolved(config) {
      files = config.command === "build" && !config.build.ssr;
    },
    async load(id) {
      if (!id.endsWith("/pictures.json")) return null;
      const source = readFileSync(id, "utf8").replace(/on (brand(?:-soft)?)\b/g, (_, disc: keyof typeof discs) => discs[disc]);
      const lines: Record<string, string> = JSON.parse(source);
      if (process.env.VITEST) return JSON.stringify(lines);
      const asFile = (made: string) => {
        if (!files || /^data:image\/svg.*#[\w-]+$/.test(made) || made.length < 600) return made;
        const [, type, base64, body = "", role = ""] = /^data:image\/(\w+)[^;,]*(;base64)?,(.*?)(#[\w-]+)?$/.exec(made) ?? [];
        const source = base64 ? Buffer.from(body, "base64") : decodeURIComponent(body);
        const fileName = `pictures/${createHash("sha256").update(source).digest("hex").slice(0, 12)}.${type}`;
        this.emitFile({ type: "asset", fileName, source });
        return `/${fileName}${role}`;
      };
      const made = Object.entries(lines).map(async ([name, line]) => {
        const made = await picture(line, dirname(id)).catch((error) => this.error(`"${name}" in ${id}: ${error.message}`));
        return [name, made.split("\n").map(asFile).join("\n")];
      });
      return JSON.stringify(Object.fromEntries(await Promise.all(made)));
    },
  };
}
