/*
 * Builds a Lottie animation as plain objects and zips its JSON with the emoji's picture.
 * `giftArchive` is the way in: it asks `animation` for the whole scene, which stacks one picture
 * layer on sixteen sparks. Times are given in seconds and become frames through `rate`. Finished
 * archives stay in `made`, so each emoji is read and packed once per run.
 */
import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { zipSync } from "fflate";

type Frames = [second: number, value: number | number[]][];

const rate = 30;
/**
 * In seconds: 2.6 × 30 gives 78 frames, the end of every layer and of the whole scene.
 */
const length = 2.6;
const [width, height] = [750, 1000];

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
/**
 * `ks` spreads last, so a look without `r` or `a` stays unturned and anchored at its origin.
 */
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
function spark(index: number, count: number) {
  const angle = (index / count) * 2 * Math.PI;
  // The remainders stagger the ring. Spark 5 of 16 flies at 112.5 degrees, reaches 300 + 2 × 40 =
  // 380 and starts at 0.35 + 0.06 = 0.41 seconds.
  const reach = 300 + (index % 3) * 40;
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
  return layer(index + 2, 4, look, { shapes: [{ ty: "gr", it: [star, fill, place] }] });
}

/** The thing leaps into the middle, sways, and leaves upwards in a ring of sparks. */
function animation() {
  const middle = [width / 2, height / 2, 0];
  // The anchor is the centre of the 256-pixel picture, so it grows and sways about its own middle.
  // It starts below the lower edge, at 1160 of 1000.
  const look = {
    a: still([128, 128, 0]),
    p: moving([[0, [width / 2, height + 160, 0]], [0.45, middle], [2, middle], [length, [width / 2, height / 2 - 260, 0]]]),
    s: moving([[0, [60, 60, 100]], [0.45, [190, 190, 100]], [0.65, [165, 165, 100]], [2, [175, 175, 100]], [length, [120, 120, 100]]]),
    r: moving([[0, -30], [0.5, 8], [0.8, -6], [1.1, 4], [1.4, 0]]),
    o: moving([[0, 100], [2.1, 100], [length - 0.05, 0]]),
  }; // biome-ignore format: one line a value
  const sparks = Array.from({ length: 16 }, (_, index) => spark(index, 16));
  return {
    ...{ v: "5.7.0", fr: rate, ip: 0, op: length * rate, w: width, h: height, nm: "gift", ddd: 0 },
    assets: [{ id: "thing", w: 256, h: 256, u: "images/", p: "thing.webp", e: 0 }],
    layers: [layer(1, 2, look, { refId: "thing" }), ...sparks],
  };
}

const made = new Map<string, Uint8Array<ArrayBuffer>>();

/** The archive with the animation of a thing, given as an emoji. Its length is the `size` that gift messages carry. */
export function giftArchive(thing: string): Uint8Array<ArrayBuffer> {
  // Callers share this one array, so none may change it.
  const kept = made.get(thing);
  if (kept) return kept;
  // Spreading splits by code point, not by surrogate half: 🌹 gives `1f339`, and an emoji of
  // several code points gets them joined by hyphens.
  const code = [...thing].map((char) => char.codePointAt(0)?.toString(16)).join("-");
  const picture = readFileSync(fileURLToPath(import.meta.resolve(`@lobehub/fluent-emoji-3d/assets/${code}.webp`)));
  // The picture's path must equal `u` plus `p` of the asset in `animation`, or a player finds no
  // image.
  const files = { "boot.json": new TextEncoder().encode(JSON.stringify(animation())), "images/thing.webp": picture };
  // A fixed time keeps the moment of packing out of the bytes.
  const zip = zipSync(files, { mtime: "2020-01-01" }) as Uint8Array<ArrayBuffer>;
  made.set(thing, zip);
  return zip;
}
