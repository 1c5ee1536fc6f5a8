import {
  animationSeconds,
  constantValue,
  frameRate,
  fullScreenStage,
  imageLayer,
  keyframedValue,
  type LayerTransform,
  layer,
} from "../animating";
import type { GiftItem } from "../giftCatalog";
import clouds from "./clouds.svg?raw";
import dusk from "./dusk.svg?raw";
import trail from "./trail.svg?raw";

const { width, height } = fullScreenStage;
const middle = width / 2;

const drawn = (id: string, art: string, w = width, h = height) => ({
  id,
  w,
  h,
  u: "",
  e: 1,
  p: `data:image/svg+xml;base64,${Buffer.from(art).toString("base64")}`,
});

/** The pictures inside the animation file. */
export const drawings = [drawn("dusk", dusk), drawn("clouds", clouds), drawn("trail", trail, 420, 900)];

/** Shoots up out of the clouds and leaves at the top. `below`: the distance of a trail below the thing. */
const rising = (below = 0) =>
  keyframedValue([
    [0, [middle, height + 300 + below, 0]],
    [0.5, [middle, 640 + below, 0]],
    [2, [middle, 600 + below, 0]],
    [animationSeconds, [middle, below - 400, 0]],
  ]);

const stars = [[194, 326, 20, -14], [568, 259, 12, 8], [670, 891, 25, 12], [151, 963, 17, 6], [584, 1116, 15, -10]] as const; // biome-ignore format: a row

/** A star in the background, which moves down slowly. */
const star = ([x, y, size, turn]: (typeof stars)[number], index: number) => {
  const begin = 0.15 + index * 0.05;
  return imageLayer(index + 10, "star", {
    a: constantValue([128, 128, 0]),
    p: keyframedValue([[begin, [x, y - 40, 0]], [0.5, [x, y, 0]], [animationSeconds, [x, y + 90, 0]]]),
    s: keyframedValue([[begin, [0, 0, 100]], [begin + 0.2, [size * 1.2, size * 1.2, 100]], [begin + 0.35, [size, size, 100]]]),
    r: constantValue(turn),
    o: keyframedValue([[animationSeconds - 0.3, 100], [animationSeconds, 0]]),
  }); // biome-ignore format: one line a value
};

const whole: Omit<LayerTransform, "o"> = { p: constantValue([0, 0, 0]), s: constantValue([100, 100, 100]) };
/** When the animation no longer covers the room's title bar, in seconds. */
const free = 0.8;

/** The layers of a full-screen animation. A rocket stands upright and has a trail. */
export function launch({ thing }: GiftItem) {
  const isRocket = thing === "🚀";
  const [size, lean] = isRocket ? [186, -45] : [215, 0];
  const sized = (frames: [number, number][]) =>
    keyframedValue(frames.map(([second, part]) => [second, [size * part, size * part, 100]]));
  const flying = {
    a: constantValue([128, 128, 0]),
    p: rising(),
    s: sized([[0, 0.7], [0.5, 1.05], [0.75, 0.97], [2, 1], [animationSeconds, 0.8]]),
    r: keyframedValue([[0, lean - 12], [0.5, lean + 4], [0.8, lean - 3], [1.1, lean]]),
    o: constantValue(100),
  }; // biome-ignore format: one line a value
  const passing = { ...whole, o: keyframedValue([[0, 0], [0.2, 100], [0.5, 100], [free, 0]]) }; // biome-ignore format: a row
  const puffing = { ...passing, p: keyframedValue([[0, [0, 160, 0]], [0.25, [0, 0, 0]], [0.5, [0, 0, 0]], [free, [0, 60, 0]]]) }; // biome-ignore format: a row
  const dimming = { ...whole, o: keyframedValue([[0, 0], [0.3, 55], [animationSeconds - 0.3, 55], [animationSeconds, 0]]) }; // biome-ignore format: a row
  return [
    imageLayer(1, "clouds", puffing, { op: free * frameRate }),
    imageLayer(2, "thing", flying),
    ...(isRocket
      ? [
          imageLayer(3, "trail", {
            a: constantValue([210, 0, 0]),
            p: rising(205),
            s: constantValue([100, 100, 100]),
            o: constantValue(100),
          }),
        ]
      : []),
    ...stars.map(star),
    imageLayer(20, "dusk", passing, { op: free * frameRate }),
    layer(21, 1, dimming, { sw: width, sh: height, sc: "#1a1533" }),
  ];
}
