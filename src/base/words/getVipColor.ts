/** Colours of names by VIP level, from the highest down: for dark backgrounds, and for light ones. */
const vipColors: [level: number, dark: string, light: string][] = [
  [61, "#e8f73f", "#ffc825"],
  [41, "#ffc73a", "#ff9f52"],
  [31, "#ffa364", "#ff7878"],
  [21, "#ff7add", "#ff5fd6"],
  [16, "#b589ff", "#ab79fe"],
  [11, "#7d91ff", "#7489ff"],
  [6, "#17c6f0", "#0bc1ed"],
  [1, "#53db70", "#11cc5d"],
  [Number.NEGATIVE_INFINITY, "#ffffff", "#6666ff66"],
];

export function getVipColor(level: number | undefined, dark = true): string {
  const [, onDark, onLight] = vipColors.find(([from]) => level !== undefined && level >= from) ?? [];
  return (dark ? onDark : onLight) ?? "#ffffff";
}
