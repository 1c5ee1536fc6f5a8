/** The keyframes of a Lottie animation. Positions are in the animation's own pixels. */
type Frames = [second: number, value: number | number[]][];

export const frameRate = 30;
export const animationSeconds = 2.6;

/** The size of an animation: a square between the seats, or the whole screen. */
export interface AnimationStage {
  width: number;
  height: number;
}
export const squareStage: AnimationStage = { width: 500, height: 500 };
export const fullScreenStage: AnimationStage = { width: 780, height: 1688 };

/** A value that eases from one keyframe to the next. */
export const keyframedValue = (frames: Frames) => ({
  a: 1,
  k: frames.map(([second, value]) => ({
    t: second * frameRate,
    s: [value].flat(),
    i: { x: [0.5], y: [1] },
    o: { x: [0.4], y: [0] },
  })),
});
export const constantValue = (value: number | number[]) => ({ a: 0, k: value });

/** A layer's transform by Lottie's names: position, scale in percent, opacity, rotation, anchor point. */
export interface LayerTransform {
  p: object;
  s: object;
  o: object;
  r?: object;
  a?: object;
}
export const layer = (ind: number, ty: number, ks: LayerTransform, more: object) => ({
  ddd: 0,
  ind,
  ty,
  sr: 1,
  ao: 0,
  bm: 0,
  ip: 0,
  op: animationSeconds * frameRate,
  st: 0,
  ks: { r: constantValue(0), a: constantValue([0, 0, 0]), ...ks },
  ...more,
});

/** A picture from the archive, or one that is inside the animation. */
export const imageLayer = (ind: number, refId: string, ks: LayerTransform, more = {}) => layer(ind, 2, ks, { refId, ...more });
