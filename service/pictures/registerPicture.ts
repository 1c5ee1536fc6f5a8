type Make = (...parts: string[]) => string | Buffer | Promise<string | Buffer>;

const drawings: [RegExp, Make][] = [];

/** Draws the pictures whose path matches. `make` gets the groups of the pattern, and returns an SVG or the bytes of a picture. */
export function registerPicture(path: RegExp, make: Make) {
  drawings.push([path, make]);
}

export async function drawPicture(path: string): Promise<Buffer | undefined> {
  for (const [pattern, make] of drawings) {
    const parts = pattern.exec(path);
    if (parts) return Buffer.from((await make(...parts.slice(1))) as string);
  }
  return undefined;
}

/** Gradients for backgrounds, from light to dark. */
export const gradientColors = [
  ["#FFD9E4", "#FF9FBC"],
  ["#EBDDFF", "#B98CF2"],
  ["#D6ECFF", "#92CFFF"],
  ["#FFE9CB", "#FFB866"],
  ["#D8F5E6", "#86DDB4"],
  ["#FFE0D2", "#FF9B85"],
  ["#8A5FD3", "#41287C"],
  ["#FF9FBC", "#9956D4"],
] as const;

export const svg = (width: number, height: number, art: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${art}</svg>`;

/** A filled picture with a gradient from its upper left to its lower right. */
export const gradientBackground = ([from, to]: readonly [string, string], width = 500, height = 500) =>
  `<linearGradient id="ground" x2=".4" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient><path fill="url(#ground)" d="M0 0h${width}v${height}H0z"/>`;

/** Mixes two colours. `part` is the share of the second one, from 0 to 1. */
export function mixColors(one: string, two: string, part: number): string {
  const channels = (color: string) => [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  const others = channels(two);
  return `#${channels(one)
    .map((value, index) =>
      Math.round(value + ((others[index] ?? 0) - value) * part)
        .toString(16)
        .padStart(2, "0"),
    )
    .join("")}`;
}
