/*
 * Builds the layers of a full-screen animation in which a gift shoots up out of clouds and leaves
 * through the top, while a few stars stay behind. The three drawings are made once as data URLs,
 * and the layers refer to them by id. The list of layers runs from front to back: the clouds hide
 * the gift's start, a rocket's fire lies behind it, and the dark plane comes last. Clouds and dusk
 * end at 0.8 seconds, while the gift flies on to the full length.
 */
import { svg } from "../../pictures/drawing";
import type { Good } from "../bag/goods";
import { image, type Look, layer, length, moving, rate, screen, still } from "./animating";

/**
 * The places of the puffs and stars are fixed numbers, so they do not follow if this size changes.
 */
const { width, height } = screen;
/**
 * The gift and its fire share this x, which keeps them in one line.
 */
const middle = width / 2;

/** Below the seats it hides what would show between the clouds. */
const dusk = svg(
  width,
  height,
  `<linearGradient id="dusk" x2="0" y2="1"><stop offset=".1" stop-color="#2A1A55" stop-opacity="0"/><stop offset=".35" stop-color="#34205F" stop-opacity=".45"/><stop offset=".47" stop-color="#2E1C5C"/><stop offset=".62" stop-color="#3F2069"/><stop offset=".74" stop-color="#6B3570"/><stop offset=".84" stop-color="#A35A84"/></linearGradient>
  <path fill="url(#dusk)" d="M0 0h${width}v${height}H0z"/>`,
);

/**
 * Circles as x, y and radius. A row's name is also the id of its gradient, and the far row stands
 * first because later circles are painted over earlier ones.
 */
const puffs = [
  ["far", [[-10, 1550, 100], [43, 1474, 70], [161, 1506, 134], [790, 1528, 102], [753, 1452, 80], [629, 1468, 131]]],
  ["near", [[110, 1660, 92], [-14, 1640, 130], [755, 1650, 142], [602, 1660, 118], [330, 1552, 68], [276, 1614, 102], [462, 1592, 150], [390, 1730, 110], [200, 1740, 100], [560, 1750, 100]]],
] as const; // biome-ignore format: a row each

/** Darker at their foot, where the white signs of the room's bar stand. */
const clouds = svg(
  width,
  height,
  `<radialGradient id="near" cx=".45" cy=".2" r=".85"><stop stop-color="#FFF"/><stop offset=".5" stop-color="#F3EFFA"/><stop offset="1" stop-color="#C9BDE6"/></radialGradient>
  <radialGradient id="far" cx=".45" cy=".2" r=".9"><stop stop-color="#F6F1FA"/><stop offset=".5" stop-color="#E2D8F0"/><stop offset="1" stop-color="#BFAEDD"/></radialGradient>
  <linearGradient id="foot" x2="0" y2="1"><stop stop-color="#3D2468" stop-opacity="0"/><stop offset=".65" stop-color="#3D2468" stop-opacity=".8"/><stop offset="1" stop-color="#2E1C5C" stop-opacity=".9"/></linearGradient>
  ${puffs.flatMap(([row, places]) => places.map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#${row})"/>`)).join("")}
  <path fill="url(#foot)" d="M0 1500h${width}v188H0z"/>`,
);

/**
 * The fire is symmetrical about x 210, half its width, where its layer is anchored. It widens from
 * 68 at the top to 340 at the foot and fades out on the way.
 */
const trail = svg(
  420,
  900,
  `<filter id="soft" x="-.5" width="2"><feGaussianBlur stdDeviation="13"/></filter>
  <linearGradient id="glow" x2="0" y2="1"><stop stop-color="#FF9A5C"/><stop offset=".3" stop-color="#E87A8E" stop-opacity=".85"/><stop offset="1" stop-color="#D9708F" stop-opacity="0"/></linearGradient>
  <linearGradient id="core" x2="0" y2="1"><stop stop-color="#FFEBC4"/><stop offset=".6" stop-color="#FFD7AE" stop-opacity=".9"/><stop offset="1" stop-color="#F7C0B4" stop-opacity="0"/></linearGradient>
  <g filter="url(#soft)"><path fill="url(#glow)" d="M176 20h68l136 860H40z"/><path fill="url(#core)" d="M190 20h40l40 860H150z"/></g>`,
);

/**
 * The keys become the ids by which layers name a drawing. The picture itself is in p, so u stays
 * empty.
 */
export const drawings = Object.entries({ dusk, clouds, trail }).map(([id, art]) => {
  // The first element is the whole match, which Number turns into NaN, so it is skipped. A drawing
  // without such a viewBox would get the size 0 by 0.
  const [, w = 0, h = 0] = /viewBox="0 0 (\d+) (\d+)"/.exec(art)?.map(Number) ?? [];
  return { id, w, h, u: "", p: `data:image/svg+xml;base64,${Buffer.from(art).toString("base64")}`, e: 1 };
});

/** It shoots up out of the clouds, and leaves upwards. `below`: what it draws behind itself. */
const rising = (below = 0) =>
  moving([
    [0, [middle, height + 300 + below, 0]],
    [0.5, [middle, 640 + below, 0]],
    [2, [middle, 600 + below, 0]],
    [length, [middle, below - 400, 0]],
  ]);

/**
 * Each star is x, y, size in percent and turn in degrees.
 */
const stars = [[194, 326, 20, -14], [568, 259, 12, 8], [670, 891, 25, 12], [151, 963, 17, 6], [584, 1116, 15, -10]] as const; // biome-ignore format: a row

/** They stay behind. */
const star = ([x, y, size, turn]: (typeof stars)[number], index: number) => {
  // The stars pop up one after another: the first begins at 0.15, the fifth at 0.35, and that one
  // has settled at 0.7. A begin must stay below 0.5, the time of the next frame of its position,
  // so a list of more than seven stars needs a smaller step.
  const begin = 0.15 + index * 0.05;
  return image(index + 10, "star", {
    a: still([128, 128, 0]),
    p: moving([[begin, [x, y - 40, 0]], [0.5, [x, y, 0]], [length, [x, y + 90, 0]]]),
    s: moving([[begin, [0, 0, 100]], [begin + 0.2, [size * 1.2, size * 1.2, 100]], [begin + 0.35, [size, size, 100]]]),
    r: still(turn),
    o: moving([[length - 0.3, 100], [length, 0]]),
  }); // biome-ignore format: one line a value
};

const whole: Omit<Look, "o"> = { p: still([0, 0, 0]), s: still([100, 100, 100]) };
/** So soon the room's bar is free again. */
const free = 0.8;

/** What fills the screen. A rocket stands upright on its fire. */
export function launch({ thing }: Good) {
  const isRocket = thing === "🚀";
  // The turn of -45 sets the rocket upright; other things keep their own angle.
  const [size, lean] = isRocket ? [186, -45] : [215, 0];
  // Turns parts of the full size into scale values: 0.7 of 215 gives 150.5 percent.
  const sized = (frames: [number, number][]) => moving(frames.map(([second, part]) => [second, [size * part, size * part, 100]]));
  // It arrives at 0.5 slightly too large and turned 4 degrees too far, swings back 3 degrees past
  // its angle, and rests from 1.1. The frames at 2 seconds need a length above 2 to stay in order.
  const flying = {
    a: still([128, 128, 0]),
    p: rising(),
    s: sized([[0, 0.7], [0.5, 1.05], [0.75, 0.97], [2, 1], [length, 0.8]]),
    r: moving([[0, lean - 12], [0.5, lean + 4], [0.8, lean - 3], [1.1, lean]]),
    o: still(100),
  }; // biome-ignore format: one line a value
  const sinking = { ...whole, p: moving([[0, [0, 500, 0]], [0.25, [0, 0, 0]], [0.5, [0, 0, 0]], [free, [0, 500, 0]]]), o: still(100) }; // biome-ignore format: a row
  const passing = { ...whole, o: moving([[0, 0], [0.2, 100], [0.5, 100], [free, 0]]) }; // biome-ignore format: a row
  const dimming = { ...whole, o: moving([[0, 0], [0.3, 55], [length - 0.3, 55], [length, 0]]) }; // biome-ignore format: a row
  return [
    image(1, "clouds", sinking, { op: free * rate }),
    image(2, "thing", flying),
    ...(isRocket ? [image(3, "trail", { a: still([210, 0, 0]), p: rising(205), s: still([100, 100, 100]), o: still(100) })] : []),
    ...stars.map(star),
    image(20, "dusk", passing, { op: free * rate }),
    layer(21, 1, dimming, { sw: width, sh: height, sc: "#1a1533" }),
  ];
}
