import { seededRandom } from "../world/seededRandom";
import { mixColors, registerPicture, svg } from "./registerPicture";

type Chance = ReturnType<typeof seededRandom>;

// for each time of day: three colours of the sky from top to horizon, the nearest land, the light
const hours = [
  ["#2B2560", "#7A4A9E", "#F3A38F", "#2A1B4A", "#FFE9CF"],
  ["#5B3A8C", "#E0698A", "#FFC27A", "#3A2052", "#FFF3D6"],
  ["#7FA8F0", "#D9C6F2", "#FFE0CC", "#4F4A8C", "#FFFDF2"],
  ["#4F9FE6", "#9CD3F5", "#EAF7EE", "#2F7D78", "#FFFFFF"],
  ["#12143F", "#33307A", "#7D58A6", "#131031", "#FFF4DC"],
  ["#58AFB2", "#B5E0D2", "#FFF0D2", "#2B6670", "#FFFFF4"],
  ["#F58FB2", "#FFC4B4", "#FFEFD4", "#8A4F86", "#FFFDF0"],
] as const;

/** A row of hills, filled down to the lower edge. */
export function hills({ next }: Chance, width: number, height: number, top: number, rise: number, fill: string) {
  const waves = [1.1, 2.3, 4.1].map((turns) => ({ turns: turns * (0.8 + next() * 0.5), shift: next() * 7, rise: rise / turns }));
  const line = Array.from({ length: 49 }, (_, index) => {
    const y = waves.reduce((sum, wave) => sum + Math.sin((index / 48) * wave.turns * 6.28 + wave.shift) * wave.rise, top);
    return `${((index / 48) * width).toFixed(1)} ${y.toFixed(1)}`;
  });
  return `<path fill="${fill}" d="M0 ${height}L${line.join("L")}L${width} ${height}z"/>`;
}

export function stars({ next }: Chance, width: number, height: number, number: number) {
  return Array.from({ length: number }, () => {
    const size = width * (0.0012 + next() ** 3 * 0.0026);
    return `<circle cx="${(next() * width).toFixed(1)}" cy="${(next() * height).toFixed(1)}" r="${size.toFixed(2)}" fill="#fff" opacity="${(0.25 + next() * 0.6).toFixed(2)}"/>`;
  }).join("");
}

function sea({ next }: Chance, width: number, height: number, top: number, lit: number, [far, near, light]: string[]) {
  const glints = Array.from({ length: 16 }, (_, row) => {
    const y = top + 4 + (height - top) * (row / 16) ** 1.3;
    const wide = width * (0.03 + (row / 16) * 0.12) * (0.6 + next() * 0.8);
    return `<rect x="${(lit - wide + (next() - 0.5) * wide * 0.7).toFixed(1)}" y="${y.toFixed(1)}" width="${(wide * 2).toFixed(1)}" height="${(2 + row * 0.35).toFixed(1)}" rx="3" fill="${light}" opacity="${(0.75 - row * 0.035).toFixed(2)}"/>`;
  });
  return `<linearGradient id="sea" x2="0" y2="1"><stop stop-color="${far}"/><stop offset="1" stop-color="${near}"/></linearGradient>
    <path fill="url(#sea)" d="M0 ${top}H${width}V${height}H0z"/>${glints.join("")}`;
}

function town({ next, int }: Chance, width: number, height: number, top: number, fill: string, lit: boolean) {
  let art = "";
  for (let x = -8; x < width; ) {
    const wide = int(34, 68);
    const roof = top + next() * (height - top) * 0.55;
    art += `<rect x="${x}" y="${roof.toFixed(1)}" width="${wide}" height="${height}" rx="3" fill="${fill}"/>`;
    for (let row = roof + 12; lit && row < height; row += 17)
      for (let column = x + 8; column < x + wide - 10; column += 13)
        if (next() < 0.34)
          art += `<rect x="${column}" y="${row.toFixed(1)}" width="6" height="8" rx="1" fill="#FFD48A" opacity="${(0.55 + next() * 0.45).toFixed(2)}"/>`;
    x += wide - int(1, 8);
  }
  return art;
}

/** A landscape with hills, a sea or a town. */
export function drawLandscape(seed: string, width: number, height: number) {
  const luck = seededRandom(`place ${seed}`);
  const [top, middle, horizon, land, light] = luck.pickFrom(hours);
  const dark = Number.parseInt(top.slice(1, 3), 16) < 0x40;
  const kind = luck.int(0, 3);
  const line = height * (kind === 1 ? 0.62 : 0.58);
  const [x, y] = [
    width * (0.22 + luck.next() * 0.56),
    line - height * (kind === 1 ? 0.1 + luck.next() * 0.16 : 0.2 + luck.next() * 0.2),
  ];
  const size = height * (0.045 + luck.next() * 0.03);
  const clouds = Array.from({ length: 5 }, () => {
    const wide = width * (0.12 + luck.next() * 0.2);
    return `<ellipse cx="${(luck.next() * width).toFixed(0)}" cy="${(line * (0.1 + luck.next() * 0.72)).toFixed(0)}" rx="${wide.toFixed(0)}" ry="${(wide * 0.07).toFixed(0)}"/>`;
  });
  const row = (part: number) => mixColors(mixColors(horizon, middle, 0.75), land, part);
  const front = [
    () => [0, 1, 2].map((at) => hills(luck, width, height, line + at * height * 0.13, height * 0.045, row(0.4 + at * 0.3))),
    () => [
      hills(luck, width, line, line - height * 0.02, height * 0.022, row(0.4)),
      sea(luck, width, height, line, x, [mixColors(horizon, land, 0.25), mixColors(middle, land, 0.75), light]),
    ],
    () => [
      town(luck, width, height, line - height * 0.05, row(0.4), false),
      town(luck, width, height, line + height * 0.09, row(0.95), true),
    ],
  ][kind];
  return svg(
    width,
    height,
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".36" stop-color="${middle}"/><stop offset=".62" stop-color="${horizon}"/></linearGradient>
    <radialGradient id="glow"><stop stop-color="${light}" stop-opacity=".75"/><stop offset=".3" stop-color="${light}" stop-opacity=".28"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient>
    <filter id="soft" x="-20%" y="-200%" width="140%" height="500%"><feGaussianBlur stdDeviation="${width * 0.012} ${width * 0.005}"/></filter>
    <path fill="url(#sky)" d="M0 0h${width}v${height}H0z"/>${dark ? stars(luck, width, line * 0.8, 46) : ""}
    <circle cx="${x}" cy="${y}" r="${size * 6}" fill="url(#glow)"/><circle cx="${x}" cy="${y}" r="${size}" fill="${light}"/>
    <g fill="${light}" opacity=".3" filter="url(#soft)">${clouds.join("")}</g>${front?.().join("")}`,
  );
}

registerPicture(/^place\/(\w+)\.webp$/, (seed = "") => drawLandscape(seed, 750, 750));
