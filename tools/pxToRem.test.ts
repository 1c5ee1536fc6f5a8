/*
 * Tests the PostCSS plugin that turns pixels into `rem`, where 16px is 1rem, so 14px becomes
 * 0.875rem. The table calls the plugin directly on plain declarations; the last test sends a CSS
 * module through Vite.
 */
import { preprocessCSS, resolveConfig } from "vite";
import { expect, test } from "vitest";
import { pxToRem } from "./pxToRem";

test.each([
  ["text and its height grow", "font-size: 14px; height: 32px", "font-size: 0.875rem; height: 2rem"],
  ["a picture keeps its size", "width: 60px; height: 60px; font-size: 12px", "width: 60px; height: 60px; font-size: 0.75rem"],
  ["the disc round a number grows with it", "width: 16px; height: 16px; font: 600 10px / 16px serif", "width: 1rem; height: 1rem; font: 600 0.625rem / 1rem serif"], // biome-ignore format: a row each
])("%s", (_, style, grown) => {
  const nodes = style.split("; ").map((line) => {
    const [prop = "", value = ""] = line.split(": ");
    return { type: "decl", prop, value };
  });
  // Takes the place of a parsed sheet with one rule. The plugin changes `nodes` in place, so the
  // same array is compared afterwards.
  pxToRem.OnceExit({ walkRules: (change) => change({ nodes }) });
  expect(nodes.map(({ prop, value }) => `${prop}: ${value}`).join("; ")).toBe(grown);
});

test("rules that a style composes from another file grow with the text size, too", async () => {
  const config = await resolveConfig({ configFile: false, css: { postcss: { plugins: [pxToRem] } } }, "build");
  // The style is passed as text; this path serves to resolve `composes`, and its ending makes Vite
  // treat the text as a CSS module.
  const file = `${process.cwd()}/src/features/room/games/under/Any.module.css`;
  const { code } = await preprocessCSS('.mode { composes: left from "../../seats/tabs.module.css"; }', file, config);
  expect(code).toContain("height: 2rem");
});
