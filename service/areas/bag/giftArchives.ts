/*
 * Builds the zip archive that a client plays for a gift or mount: a Lottie animation in
 * `boot.json` plus the emoji pictures it shows. `giftArchive` picks the stage and takes the layers
 * either from `launch`, for the whole screen, or from `dance`, which sets a swaying picture among
 * sparks. Layers find their pictures by asset id, so `thing`, `end` and `star` must be spelled
 * alike here and in the layers. Finished archives stay in memory by gift id.
 */
import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { zipSync } from "fflate";
import { emojiFileName } from "../../pictures/emojiFileName";
import {
  animationSeconds,
  constantValue,
  frameRate,
  fullScreenStage,
  imageLayer,
  keyframedValue,
  layer,
  squareStage,
} from "./animating";
import type { GiftItem } from "./giftCatalog";
import { drawings, launch } from "./launch/launch";

const { width, height } = squareStage;

const colors = [
  [1, 0.66, 0.27],
  [1, 0.62, 0.74],
  [0.81, 0.52, 1],
  [0.57, 0.81, 1],
];

/** One spark that flies out of the middle. */
function spark(index: number, count: number) {
  const angle = (index / count) * 2 * Math.PI;
  // Three reaches (150, 190, 230) and four start times (0.35 to 0.53 s) combine differently for
  // each of the 12 sparks. Spark 3 of 12 has the angle π/2 and ends 150 below the middle.
  const reach = 150 + (index % 3) * 40;
  const end = [width / 2 + Math.cos(angle) * reach, height / 2 + Math.sin(angle) * reach, 0];
  const begin = 0.35 + (index % 4) * 0.06;
  const star = {
    ty: "sr",
    sy: 1,
    d: 1,
    pt: constantValue(4),
    p: constantValue([0, 0]),
    r: constantValue(0),
    ir: constantValue(7),
    is: constantValue(0),
    or: constantValue(24),
    os: constantValue(0),
  };
  const fill = { ty: "fl", c: constantValue([...(colors[index % colors.length] ?? []), 1]), o: constantValue(100), r: 1 };
  const place = {
    ty: "tr",
    p: constantValue([0, 0]),
    a: constantValue([0, 0]),
    s: constantValue([100, 100]),
    r: constantValue(0),
    o: constantValue(100),
    sk: constantValue(0),
    sa: constantValue(0),
  };
  // The spark arrives after 1.1 s but shrinks until 1.2 s, so it vanishes at its end point and not
  // on the way.
  const look = {
    p: keyframedValue([[begin, [width / 2, height / 2, 0]], [begin + 1.1, end]]),
    s: keyframedValue([[begin, [0, 0, 100]], [begin + 0.3, [130, 130, 100]], [begin + 1.2, [0, 0, 100]]]),
    r: keyframedValue([[begin, 0], [begin + 1.2, 160]]),
    o: constantValue(100),
  }; // biome-ignore format: one line a value
  const seen = { ip: Math.floor(begin * frameRate), op: Math.ceil((begin + 1.2) * frameRate) }; // not drawn before and after
  // Sparks take the layer numbers 2 to 13, between the 1 and 30 of the pictures. In the group, the
  // fill paints the shape listed before it, and the transform comes last.
  return layer(index + 2, 4, look, { ...seen, shapes: [{ ty: "gr", it: [star, fill, place] }] });
}

/** The thing's own movement. Begins and ends at rest in the middle, as the client flies it in and out. */
const swaying = {
  a: constantValue([128, 128, 0]),
  p: constantValue([width / 2, height / 2, 0]),
  s: keyframedValue([[0, [195, 195, 100]], [0.35, [125, 125, 100]], [0.65, [155, 155, 100]], [2.2, [145, 145, 100]], [animationSeconds, [117, 117, 100]]]),
  r: keyframedValue([[0, 0], [0.4, 9], [0.8, -7], [1.2, 4], [1.6, 0]]),
  o: constantValue(100),
}; // biome-ignore format: one line a value

/** When a thing changes into its `end`, in seconds. */
const turn = 1.7;

/**
 * Both pictures share `swaying`, so at 1.7 s the `end` takes over in exactly the pose that the
 * thing has then.
 */
const dance = (turns: boolean) => [
  imageLayer(1, "thing", swaying, turns && { op: turn * frameRate }),
  ...(turns ? [imageLayer(30, "end", swaying, { ip: turn * frameRate })] : []),
  ...Array.from({ length: 12 }, (_, index) => spark(index, 12)),
];

/** Mounts and the most expensive gifts play on the whole screen. */
export const fillsScreen = ({ kind, price }: GiftItem) => kind === "mounts" || price >= 100_000;

const pictureOf = (thing: string) =>
  readFileSync(fileURLToPath(import.meta.resolve(`@lobehub/fluent-emoji-3d/assets/${emojiFileName(thing)}.webp`)));

const made = new Map<number, Uint8Array<ArrayBuffer>>();

/** The archive with a gift's animation. Its length is the `size` in gift messages. */
export function giftArchive(good: GiftItem): Uint8Array<ArrayBuffer> {
  const { id, thing, end } = good;
  const kept = made.get(id);
  if (kept) return kept;
  // By price, gifts 16 (131400) and 17 (334400) fill the screen, while 15 (88800) stays on the
  // square stage.
  const fills = fillsScreen(good);
  const things = { thing, ...(end && { end }), ...(fills && { star: "⭐" }) };
  // `p` must match the file names in `files` below. 256 is twice the anchor of 128 in the layers,
  // which therefore turn and scale around the picture's centre.
  const images = Object.keys(things).map((id) => ({ id, w: 256, h: 256, u: "images/", p: `${id}.webp`, e: 0 }));
  const { width: w, height: h } = fills ? fullScreenStage : squareStage;
  const animation = {
    v: "5.7.0",
    fr: frameRate,
    ip: 0,
    op: animationSeconds * frameRate,
    w,
    h,
    nm: "gift",
    ddd: 0,
    assets: fills ? [...images, ...drawings] : images,
    layers: fills ? launch(good) : dance(end !== undefined),
  };
  const files = {
    "boot.json": new TextEncoder().encode(JSON.stringify(animation)),
    ...Object.fromEntries(Object.entries(things).map(([id, emoji]) => [`images/${id}.webp`, pictureOf(emoji)])),
  };
  // Zip entries store a time. A fixed one keeps the bytes the same when the archive is built again
  // after a restart.
  const zip = zipSync(files, { mtime: "2020-01-01" }) as Uint8Array<ArrayBuffer>;
  made.set(id, zip);
  return zip;
}
