/*
 * Checks that the text colours computed for unusual palettes reach a contrast of 4.5 on their
 * backgrounds. Failing pairs are listed with their ratio.
 */
import { expect, test } from "vitest";
import { contrast, readableColorsFor } from "./inks.ts";

const ours = {
  "--brand": "#9956d4",
  "--rose": "#ff4981",
  "--amber": "#ffa844",
  "--green": "#4ee168",
  "--text": "#202020",
  "--page": "#fff",
};
const dark = { ...ours, "--brand": "#2fbf8f", "--text": "#f2f2f2", "--page": "#14171c" };

test.each([
  ["a yellow brand", { ...ours, "--brand": "#ffd629" }],
  ["a navy brand", { ...ours, "--brand": "#102a5c" }],
  ["a green brand and a yellow rose", { ...ours, "--brand": "#2fbf8f", "--rose": "#ffe14d" }],
  ["a dark page", dark],
])("all text can be read with %s", (_, colors: Record<string, string>) => {
  const inks = readableColorsFor((name) => colors[name] as string);
  // Each pair is an ink and its ground. White on the yellow #ffd629 reaches only about 1.4, so
  // `--on-brand` must become #202020 there, with about 11.6.
  const pairs = [
    ...["word", "text"].map((kind) => [`--brand-${kind}`, "--page"]),
    ...["rose", "amber", "green"].map((name) => [`--${name}-text`, "--page"]),
    ["--on-brand", "--brand"],
    ["--on-brand", "--brand-far"],
    ["--on-rose", "--rose-deep"],
  ];
  // Grounds such as `--page` come from the palette, others such as `--brand-far` are computed.
  const all = { ...colors, ...inks };
  const ratios = pairs.map(([ink, ground]) => [
    ink,
    ground,
    contrast(all[ink as string] as string, all[ground as string] as string),
  ]);
  expect(ratios.filter(([, , ratio]) => (ratio as number) < 4.5)).toEqual([]);
});
