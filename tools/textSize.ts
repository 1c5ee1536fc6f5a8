/** Numbers and custom properties stay apart: a name may end in "px" too. */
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
 * Styles speak of points. A browser whose user wants larger letters counts in rem: letters, and what is as high as its text, become that.
 * What has a width too is a picture or a disc, and keeps its shape. The disc round a number, as wide and high as its line, grows whole.
 */
export const textSize = {
  postcssPlugin: "text-size",
  /** Not rule by rule: what a style composes out of another file is put in last. */
  OnceExit: (sheet: Sheet) => sheet.walkRules(grow),
};
