/** Lengths in px, but not custom properties, whose names may also end in "px". */
const points = /(?<![\w-])(\d*\.?\d+)px/g;
const texts = ["font-size", "font", "line-height"];
const heights = ["height", "min-height", "max-height"];

interface Rule {
  nodes: { type: string; prop?: string; value?: string }[];
}
interface Sheet {
  walkRules(change: (rule: Rule) => void): void;
}

function grow({ nodes }: Rule) {
  const given = (name: string) => nodes.find(({ prop }) => prop === name)?.value;
  const width = given("width");
  const line = given("line-height") ?? given("font")?.match(/\/ (\S+)/)?.[1];
  const holdsNumber = width === line && given("height") === line;
  const growing = holdsNumber ? [...texts, ...heights, "width"] : width ? texts : [...texts, ...heights];
  for (const declaration of nodes) {
    const { prop = "", value = "" } = declaration;
    if (!growing.includes(prop) || !value.includes("px")) continue;
    declaration.value = value.replace(points, (whole, number) => (Number(number) < 8 ? whole : `${Number(number) / 16}rem`));
  }
}

/**
 * Converts px into rem, so that text grows with the browser's font size: the letters, and
 * heights that belong to a text. An element with a width is a picture or a disc, and keeps
 * its size. A disc round a number, as wide and high as its row of text, grows as a whole.
 */
export const pxToRem = {
  postcssPlugin: "text-size",
  /** At the end, because the rules that a style composes from another file are added last. */
  OnceExit: (sheet: Sheet) => sheet.walkRules(grow),
};
