/*
 * Checks the colours in the CSS modules and icon files under `src` by reading them as text,
 * without rendering a page. Style rules are split once into `blocks` with their selector,
 * background and ink. The tests filter these, or whole files, for offenders and expect an empty
 * list, so a failure shows where each offender stands.
 */
import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { contrast } from "./inks.ts";

const sources = readdirSync("src", { recursive: true, encoding: "utf8" })
  .map((file) => `src/${file.replaceAll("\\", "/")}`)
  .filter((file) => !/^src\/(gallery|device)\//.test(file));
const styles = sources.filter((file) => file.endsWith(".module.css"));

const palette = new Set(
  [...readFileSync("src/base/look/theme.css", "utf8").matchAll(/^ {2}(--[\w-]+):/gm)].flatMap(
    ([, name = ""]) => (name === "--cover" ? [] : name), // dark in every palette
  ),
);

const blocks = styles.flatMap((file) =>
  [...readFileSync(file, "utf8").matchAll(/([^{}]*)\{([^{}]*)\}/g)].map(([, head = "", body = ""]) => ({
    place: `${file}: ${head.trim()}`,
    ground: /[\s;]background(?:-color)?:([^;]+)/.exec(body)?.[1] ?? "",
    ink: /[\s;]color:([^;]+)/.exec(body)?.[1] ?? "",
    hasWords: /[\s;]font/.test(body),
  })),
);

test("text on a colour of the palette has a colour of the palette, too", () => {
  // Without this, a pattern that no longer matches would let the tests pass on an empty list.
  expect(blocks.length).toBeGreaterThan(0);
  const isOfPalette = (ground: string) => [...ground.matchAll(/var\((--[\w-]+)/g)].some(([, name = ""]) => palette.has(name));
  expect(blocks.filter(({ ground, ink }) => isOfPalette(ground) && /#/.test(ink))).toEqual([]);
});

const fixed = /^src\/features\/(room|duel|call|envelopes|ownRoom|gift)\//; // these are always dark

test("text with a fixed colour can also be read on a dark page", () => {
  // Only six-digit inks are judged: #202020 reaches about 1.1 on this page and is reported,
  // #ffffff about 18.
  const isDark = (ink: string) => /^ #\w{6}$/.test(ink) && contrast(ink.trim(), "#14171c") < 4.5;
  expect(blocks.filter(({ place, ground, ink }) => !fixed.test(place) && !ground && isDark(ink))).toEqual([]);
});

test("text uses the text variants of accent colours, as the accents themselves are too bright on a page", () => {
  expect(blocks.filter(({ ink }) => /^ var\(--(brand|rose|red|sky|blush|amber|green)\)/.test(ink))).toEqual([]);
});

test("text in a room can be read on a fixed background", () => {
  // A missing ink counts as white. An ink written as `var(…)` makes the ratio NaN, which is not
  // below 4.5, so it is not reported.
  const isPale = (ground: string, ink: string) =>
    /^ #\w{6}$/.test(ground) && contrast(ink.trim() || "#ffffff", ground.trim()) < 4.5;
  expect(blocks.filter(({ place, ground, ink, hasWords }) => fixed.test(place) && hasWords && isPale(ground, ink))).toEqual([]);
});

test("styles use the names of palette colours, not their hex values", () => {
  const named = /#(7540a3|d12863|85530f|1a6b48|f3eafc|fceaf0|ffeeda|dcf6e6|f8f8f8)\b/i;
  expect(styles.filter((file) => !fixed.test(file) && named.test(readFileSync(file, "utf8")))).toEqual([]);
});

test("icons and their discs use the readable variant of the brand colour, as a yellow brand could not be seen", () => {
  const pictures = sources.filter((file) => file.endsWith("/pictures.json"));
  expect(pictures.length).toBeGreaterThan(0);
  expect(pictures.filter((file) => / brand"|#9956d4/i.test(readFileSync(file, "utf8")))).toEqual([]);
});
