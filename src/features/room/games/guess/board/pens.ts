/*
 * Defines the pen's settings and the choices offered for them. Colours are numbers with alpha in
 * the highest byte, which `toCss` turns into CSS notation.
 */
import type { Segment } from "../../../../../../wire/trace/Trace";

/** The settings for the next stroke. */
export type Pen = Pick<Segment, "op" | "strokeWidth" | "color">;

export const penWidths = [4, 8, 12, 18] as const;

export const penColors = [
  0xff242528, 0xfff3f3f3, 0xffd4d4d4, 0xffff5555, 0xffff9155, 0xffffe955, 0xff8aff55, 0xff55ffcf, 0xff55e8ff, 0xff5599ff,
  0xff555cff, 0xff9a55ff, 0xffe255ff, 0xffff55ba, 0xffbee351, 0xffffc358, 0xfff5ff58, 0xff976998,
] as const;

export const firstPen: Pen = { op: "draw", strokeWidth: penWidths[0], color: penColors[0] };

/** The colour in CSS notation. */
export const toCss = (color: number) => {
  // Padding keeps eight digits when alpha is small. CSS wants alpha last, so 0xff242528 becomes
  // "#242528ff".
  const hex = color.toString(16).padStart(8, "0");
  return `#${hex.slice(2)}${hex.slice(0, 2)}`;
};
