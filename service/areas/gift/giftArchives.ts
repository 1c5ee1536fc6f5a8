import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { zipSync } from "fflate";
import { codesOf } from "../../pictures/codesOf";
import type { Good } from "../bag/goods";

type Frames = [second: number, value: number | number[]][];

const rate = 30;
const length = 2.6;

/** Where an animation plays: a square among the seats, or a whole screen. In its pixels. */
interface Stage {
  width: number;
  height: number;
  /** How far the sparks fly. */
  reach: number;
}
const square: Stage = { width: 500, height: 500, reach: 150 };
const screen: Stage = { width: 780, height: 1688, reach: 300 };

/** A value that eases from one moment to the next. */
const moving = (frames: Frames) => ({
  a: 1,
  k: frames.map(([second, value]) => ({
    t: second * rate,
    s: [value].flat(),
    i: { x: [0.5], y: [1] },
    o: { x: [0.4], y: [0] },
  })),
});
const still = (value: number | number[]) => ({ a: 0, k: value });

interface Look {
  p: object;
  s: object;
  o: object;
  r?: object;
  a?: object;
}
const layer = (ind: number, ty: number, ks: Look, more: object) => ({
  ...{ ddd: 0, ind, ty, sr: 1, ao: 0, bm: 0, ip: 0, op: length * rate, st: 0 },
  ks: { r: still(0), a: still([0, 0, 0]), ...ks },
  ...more,
});

const colors = [
  [1, 0.66, 0.27],
  [1, 0.62, 0.74],
  [0.81, 0.52, 1],
  [0.57, 0.81, 1],
];

/** One spark on its way out of the middle. */
function spark(index: number, count: number, { width, height, ...stage }: Stage) {
  const angle = (index / count) * 2 * Math.PI;
  const reach = stage.reach + (index % 3) * 40;
  const end = [width / 2 + Math.cos(angle) * reach, height / 2 + Math.sin(angle) * reach, 0];
  const begin = 0.35 + (index % 4) * 0.06;
  const star = {
    ty: "sr",
    sy: 1,
    d: 1,
    pt: still(4),
    p: still([0, 0]),
    r: still(0),
    ir: still(7),
    is: still(0),
    or: still(24),
    os: still(0),
  };
  const fill = { ty: "fl", c: still([...(colors[index % colors.length] ?? []), 1]), o: still(100), r: 1 };
  const place = {
    ty: "tr",
    p: still([0, 0]),
    a: still([0, 0]),
    s: still([100, 100]),
    r: still(0),
    o: still(100),
    sk: still(0),
    sa: still(0),
  };
  const look = {
    p: moving([[begin, [width / 2, height / 2, 0]], [begin + 1.1, end]]),
    s: moving([[begin, [0, 0, 100]], [begin + 0.3, [130, 130, 100]], [begin + 1.2, [0, 0, 100]]]),
    r: moving([[begin, 0], [begin + 1.2, 160]]),
    o: still(100),
  }; // biome-ignore format: one line a value
  const seen = { ip: Math.floor(begin * rate), op: Math.ceil((begin + 1.2) * rate) }; // nobody draws it before and after
  return layer(index + 2, 4, look, { ...seen, shapes: [{ ty: "gr", it: [star, fill, place] }] });
}

/** It begins and ends at rest in the middle: a flight brings it there and carries it on. */
const swaying = ({ width, height }: Stage): Look => ({
  a: still([128, 128, 0]),
  p: still([width / 2, height / 2, 0]),
  s: moving([[0, [195, 195, 100]], [0.35, [125, 125, 100]], [0.65, [155, 155, 100]], [2.2, [145, 145, 100]], [length, [117, 117, 100]]]),
  r: moving([[0, 0], [0.4, 9], [0.8, -7], [1.2, 4], [1.6, 0]]),
  o: still(100),
}); // biome-ignore format: one line a value

/** It leaps into the middle, and leaves upwards. */
const passing = ({ width, height }: Stage): Look => ({
  a: still([128, 128, 0]),
  p: moving([[0, [width / 2, height + 300, 0]], [0.6, [width / 2, height / 2, 0]], [2, [width / 2, height / 2 - 40, 0]], [length, [width / 2, -300, 0]]]),
  s: moving([[0, [150, 150, 100]], [0.6, [230, 230, 100]], [0.85, [205, 205, 100]], [2, [215, 215, 100]], [length, [170, 170, 100]]]),
  r: moving([[0, -20], [0.6, 6], [0.9, -4], [1.2, 0]]),
  o: still(100),
}); // biome-ignore format: one line a value

/** So long it is what was given. */
const turn = 1.7;

function animation(fillsScreen: boolean, turns: boolean) {
  const stage = fillsScreen ? screen : square;
  const { width, height } = stage;
  const sparks = Array.from({ length: 12 }, (_, index) => spark(index, 12, stage));
  const dusk = { a: still([0, 0, 0]), p: still([0, 0, 0]), s: still([100, 100, 100]) };
  const fades = moving([[0, 0], [0.4, 55], [length - 0.3, 55], [length, 0]]); // biome-ignore format: one line a value
  const veil = layer(20, 1, { ...dusk, o: fades }, { sw: width, sh: height, sc: "#1a1533" });
  return {
    ...{ v: "5.7.0", fr: rate, ip: 0, op: length * rate, w: width, h: height, nm: "gift", ddd: 0 },
    assets: ["thing", ...(turns ? ["end"] : [])].map((id) => ({ id, w: 256, h: 256, u: "images/", p: `${id}.webp`, e: 0 })),
    layers: [
      layer(1, 2, fillsScreen ? passing(stage) : swaying(stage), { refId: "thing", ...(turns && { op: turn * rate }) }),
      ...(turns ? [layer(30, 2, swaying(stage), { refId: "end", ip: turn * rate })] : []),
      ...sparks,
      ...(fillsScreen ? [veil] : []),
    ],
  };
}

/** Mounts and the dearest gifts take the whole screen. */
export const fillsScreen = ({ kind, price }: Good) => kind === "mounts" || price >= 100_000;

const pictureOf = (thing: string) =>
  readFileSync(fileURLToPath(import.meta.resolve(`@lobehub/fluent-emoji-3d/assets/${codesOf(thing)}.webp`)));

const made = new Map<number, Uint8Array<ArrayBuffer>>();

/** The archive with a thing's animation. Its length is the `size` that gift messages carry. */
export function giftArchive(good: Good): Uint8Array<ArrayBuffer> {
  const { id, thing, end } = good;
  const kept = made.get(id);
  if (kept) return kept;
  const files = {
    "boot.json": new TextEncoder().encode(JSON.stringify(animation(fillsScreen(good), end !== undefined))),
    "images/thing.webp": pictureOf(thing),
    ...(end && { "images/end.webp": pictureOf(end) }),
  };
  const zip = zipSync(files, { mtime: "2020-01-01" }) as Uint8Array<ArrayBuffer>;
  made.set(id, zip);
  return zip;
}
