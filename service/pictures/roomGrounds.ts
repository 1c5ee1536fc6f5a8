/*
 * Draws room backgrounds as SVG, and small previews cut from the same drawing. Importing it
 * registers both path patterns, and the name captured from the path picks the colours, the height
 * at which the hills begin and whether there are lanterns. A single random generator, seeded with
 * the name of the colours, feeds first the hills and then the stars, so swapping these calls would
 * change the pictures.
 */
import { seededRandom } from "../world/seededRandom";
import { hills, stars } from "./places";
import { mixColors, registerPicture, svg } from "./registerPicture";

/**
 * The colours of each background: upper sky, lower sky, light at the horizon, far hills, near hills. White text must be
 * readable on all but the light.
 */
const moods: Record<string, readonly [string, string, string, string, string]> = {
  normal: ["#1B1846", "#47297A", "#EE9A8F", "#6F3A82", "#17122F"],
  friend: ["#2A1440", "#6A2A6E", "#FFA9A0", "#7A3672", "#1E1030"],
  joy: ["#2B1A4A", "#702F58", "#FFB98A", "#7E3E5E", "#22122E"],
  king: ["#101B45", "#27407F", "#F2C48A", "#33508A", "#0E1530"],
  lol: ["#0F2140", "#1F4A70", "#9FE0D0", "#2B5A78", "#0C1A30"],
  music: ["#1D1650", "#55307F", "#FF9CC2", "#663A8C", "#181236"],
  radio: ["#14183F", "#3A2F78", "#F0A0B8", "#533C86", "#12112E"],
  water: ["#0E2447", "#1A4C69", "#A5E3EA", "#285F7C", "#0B1D36"],
  pk: ["#2A1238", "#6B2450", "#FF9A7A", "#7A2F56", "#210F2A"],
  order: ["#18203F", "#3B3D72", "#FFC79A", "#4A4A80", "#13172F"],
};

/** Where the sky ends below a game's seats, by game. These backgrounds have no lanterns, because the seats fill the sky. */
const feet = new Map([
  ["under", 808],
  ["wolf", 1012],
  ["guess", 1144],
]);

/** Positions and sizes of the paper lanterns, beside seats and names. */
const lanterns = [
  [175, 222, 1],
  [624, 206, 0.92],
  [586, 427, 0.72],
  [194, 534, 0.62],
  [48, 730, 0.62],
  [416, 740, 0.5],
  [579, 725, 0.72],
  [735, 742, 0.5],
] as const;

/**
 * Drawn around its own origin, then scaled and moved, so one shape serves all positions. At size
 * 0.5 the glow's radius of 46 becomes 23.
 */
const lantern = ([x, y, size]: (typeof lanterns)[number]) =>
  `<g transform="translate(${x} ${y}) scale(${size})"><circle r="46" fill="url(#warm)"/><path fill="url(#paper)" d="M-10-12Q0-16 10-12L8 13Q0 16-8 13z"/><ellipse cy="12" rx="6" ry="2.4" fill="#FFF6D8"/></g>`;

function roomGround(asked: string) {
  // `asked` and `name` can differ: "wolf" has no colours of its own and takes those of "normal",
  // but still finds 1012 in `feet`. `hasOwn` keeps a name such as "constructor" from matching an
  // inherited property.
  const name = Object.hasOwn(moods, asked) ? asked : "normal";
  const [top, low, light, far, near] = moods[name] as (typeof moods)[string];
  const luck = seededRandom(`room ${name}`);
  const line = feet.get(asked) ?? 776;
  // Later rows are painted over earlier ones, so they must run from far to near. With a line of
  // 776 they are placed at 776, 926, 1076 and 1226, while the share given for the near colour
  // rises from 0 to 1.
  const rows = [0, 1, 2, 3].map((row) =>
    hills(luck, 780, 1688, line + row * 150, 34, mixColors(mixColors(low, far, 0.8), near, row / 3)),
  );
  // The sky is painted over the upper part of the band of light. With a line of 776, the band
  // covers 700 to 900 and the sky ends at 816, which leaves light behind the hills.
  return svg(
    780,
    1688,
    `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".74" stop-color="${low}"/><stop offset=".88" stop-color="${mixColors(low, light, 0.25)}"/><stop offset="1" stop-color="${light}"/></linearGradient>
    <linearGradient id="shade" x2="0" y2="1"><stop stop-color="${near}" stop-opacity="0"/><stop offset="1" stop-color="${near}"/></linearGradient>
    <radialGradient id="halo"><stop stop-color="#C79BFF" stop-opacity=".26"/><stop offset="1" stop-color="#C79BFF" stop-opacity="0"/></radialGradient>
    <radialGradient id="warm"><stop stop-color="#FFB45E" stop-opacity=".6"/><stop offset="1" stop-color="#FFB45E" stop-opacity="0"/></radialGradient>
    <linearGradient id="paper" x2="0" y2="1"><stop stop-color="#F59A4A"/><stop offset="1" stop-color="#FFDE9C"/></linearGradient>
    <path fill="${light}" d="M0 ${line - 76}h780v200H0z"/><path fill="url(#sky)" d="M0 0h780v${line + 40}H0z"/>${stars(luck, 780, line * 0.86, 90)}
    <circle cx="390" cy="240" r="330" fill="url(#halo)"/>${feet.has(asked) ? "" : lanterns.map(lantern).join("")}
    ${rows.join("")}<path fill="url(#shade)" d="M0 900h780v788H0z"/>`,
  );
}

registerPicture(/^static\/background\/room_background_(\w+)\.jpg$/, roomGround);
// The first string must equal what `svg` writes for this size, or the preview keeps the full size.
// The part shown, 780 by 1040, has the same proportions as 270 by 360, so nothing is stretched.
registerPicture(/^static\/background\/theme_preview_(\w+)\.png$/, (name = "") =>
  roomGround(name).replace(
    'viewBox="0 0 780 1688" width="780" height="1688"',
    'viewBox="0 100 780 1040" width="270" height="360"',
  ),
);
