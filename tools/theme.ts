import type { Plugin } from "vite";
import { readableColorsFor } from "./inks.ts";

/** The colours that a deployment can set, with their names in `theme.css`. */
export const baseColors = {
  mainBrandColor: "--brand",
  secondaryBrandColor: "--rose",
  firstBrightColor: "--sky",
  secondBrightColor: "--blush",
  thirdBrightColor: "--red",
  fourthBrightColor: "--amber",
  fiveBrightColor: "--green",
  mainTextColor: "--text",
  secondTextColor: "--text-2",
  thirdTextColor: "--text-3",
  coverBgColor: "--cover",
  mainBgColor: "--page",
  secondBgColor: "--fill",
  thirdBgColor: "--fill-2",
  fourthBgColor: "--tint",
  lineColor: "--line",
};

type BaseColor = Record<keyof typeof baseColors, string>;

/** Adds a deployment's own colours to `theme.css`, and the text colours that can be read on them. */
export function setCurrentTheme(style: string, colors: Partial<BaseColor>) {
  const own = Object.entries(colors).map(([name, color]) => [baseColors[name as keyof BaseColor], color]);
  if (!own.length) return style;
  const known = Object.fromEntries(
    [...style.matchAll(/^ {2}(--[\w-]+): (.+);$/gm)].map(([, name, value]) => [name, value]).reverse(),
  );
  const all = { ...known, ...Object.fromEntries(own) };
  const lines = [...own, ...Object.entries(readableColorsFor((name) => all[name]))].map(
    ([name, value]) => `  ${name}: ${value};\n`,
  );
  return `${style}\n:root {\n${lines.join("")}}\n`;
}

/** Applies the palette in the build, so that phones compute nothing, and the first screen already has its colours. */
export const theme = (palette: Partial<BaseColor>): Plugin => ({
  name: "theme",
  enforce: "pre",
  transform: (style, id) => (id.endsWith("/base/look/theme.css") ? setCurrentTheme(style, palette) : undefined),
});
