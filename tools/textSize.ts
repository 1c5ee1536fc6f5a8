/** Numbers and custom properties stay apart: a name may end in "px" too. */
const points = /(?<![\w-])(\d*\.?\d+)px/g;
const grows = ["font-size", "font", "line-height", "height", "min-height", "max-height"];

interface Declaration {
  prop: string;
  value: string;
  parent: object | undefined;
}
interface Rule {
  nodes?: { prop?: string }[];
}

/**
 * Styles speak of points. A browser whose user wants larger letters counts in rem: letters, and what is as high as its text, become that.
 * What has a width too is a picture or a disc, and keeps its shape.
 */
export const textSize = {
  postcssPlugin: "text-size",
  Declaration(declaration: Declaration) {
    const { prop, value, parent } = declaration;
    if (!grows.includes(prop) || !value.includes("px")) return;
    if (prop.endsWith("height") && prop !== "line-height" && (parent as Rule)?.nodes?.some((other) => other.prop === "width"))
      return;
    declaration.value = value.replace(points, (whole, number) => (Number(number) < 8 ? whole : `${Number(number) / 16}rem`));
  },
};
