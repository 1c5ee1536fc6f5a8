type Channels = [red: number, green: number, blue: number];

/** The channels of `#rgb` or `#rrggbb`. Ignores the opacity. */
function channelsOf(color: string): Channels {
  const digits = color.length < 6 ? color.replace(/\w/g, "$&$&") : color;
  return [1, 3, 5].map((at) => Number.parseInt(digits.slice(at, at + 2), 16)) as Channels;
}

function mix(color: string, other: string, part: number) {
  const to = channelsOf(other);
  const mixed = channelsOf(color).map((value, index) => Math.round(value + ((to[index] as number) - value) * part));
  return `#${mixed.map((value) => value.toString(16).padStart(2, "0")).join("")}`;
}

/** The relative luminance of a colour, from 0 to 1. */
function lightOf(color: string) {
  const [red, green, blue] = channelsOf(color)
    .map((value) => value / 255)
    .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4)) as Channels;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** The contrast ratio, from 1 to 21. Text is easy to read from 4.5 on. */
export function contrast(one: string, other: string) {
  const [dark, bright] = [lightOf(one), lightOf(other)].sort((a, b) => a - b) as [number, number];
  return (bright + 0.05) / (dark + 0.05);
}

const white = "#ffffff";
const black = "#202020";

/** Mixes a colour with the text colour, just enough that it can be read on this background. */
function wordOn(ground: string, color: string, text: string) {
  const parts = Array.from({ length: 20 }, (_, step) => mix(color, text, step / 20));
  return parts.find((ink) => contrast(ink, ground) >= 4.8) ?? text; // above 4.5, as some are gradients to a deeper colour
}

const onColor = (ground: string) => (contrast(white, ground) >= Math.min(4.5, contrast(black, ground)) ? white : black);

/** The discs in the brand's colour behind pictures, in the format of a `pictures.json`. */
export function discColorsFor(brand: string) {
  const disc = (from: number, to: number) => {
    const end = mix(brand, white, to);
    const ink = contrast(white, end) > 2.5 ? white : black; // icons need less contrast than text
    return `${ink} on ${mix(brand, white, from)} ${end}`;
  };
  return { brand: disc(0.35, 0), "brand-soft": disc(0.8, 0.35) };
}

/** Computes what `theme.css` defines by hand for its own colours: readable text colours, and backgrounds for them. */
export function readableColorsFor(colorOf: (name: string) => string): Record<string, string> {
  const [brand, rose, amber, green, text, page] = ["--brand", "--rose", "--amber", "--green", "--text", "--page"].map(
    colorOf,
  ) as [string, string, string, string, string, string];
  const wordOf = (color: string, part: number) => wordOn(mix(page, color, part), color, text);
  const onBrand = onColor(brand);
  const far = mix(brand, onBrand === white ? "#000" : white, 0.15);
  const isDeep = contrast(white, rose) >= 3; // a pink that is only slightly too light is made darker, and keeps white text
  const word = wordOn(page, brand, text);
  return {
    "--brand-word": word,
    "--brand-text": wordOf(brand, 0.12),
    "--rose-text": wordOf(rose, 0.12),
    "--amber-text": wordOf(amber, 0.2),
    "--green-text": wordOf(green, 0.2),
    "--vivid": contrast(black, page) > contrast(white, page) ? "100%" : "50%",
    "--on-brand": onBrand,
    "--brand-near": word,
    "--brand-far": far,
    "--header": `linear-gradient(to bottom left, ${brand}, ${far})`,
    "--on-header": onBrand,
    "--rose-deep": isDeep ? wordOn(white, rose, "#000") : rose,
    "--on-rose": isDeep ? white : black,
  };
}
