import { motionLevel } from "../../../toolkit/motionLevel";

type Spot = { x: number; y: number; size: number };

/** The transform that lays the square in the middle over a seat's picture. */
function over(
  { x, y, size }: Spot,
  { offsetWidth: width, offsetHeight: height }: Pick<HTMLElement, "offsetWidth" | "offsetHeight">,
) {
  const [right, down] = [x + size / 2 - width / 2, y + size / 2 - height / 2];
  return `translate(${right}px, ${down}px) scale(${size / (width / 2)})`;
}

/** Leaves out movement for users who want less of it: gifts then fade in the middle. */
const frames = (all: Keyframe[]) => (motionLevel() === "all" ? all : all.map(({ transform, ...others }) => others));

/** Appears at the giver's seat and grows into the middle. */
export const animateGiftIn = (box: HTMLElement, place: Spot, layer: HTMLElement) =>
  box.animate(
    frames([
      { transform: over(place, layer), opacity: 0, easing: "ease-out" },
      { transform: over(place, layer), opacity: 1, offset: 0.5 },
      { transform: "none", opacity: 1 },
    ]),
    { duration: 1000, fill: "backwards" },
  );

/** Flies to a receiver, and fades there. */
export const animateGiftOut = (box: HTMLElement, place: Spot, layer: HTMLElement) =>
  box.animate(
    frames([
      { transform: "scale(0.6)", opacity: 1, easing: "ease-in" },
      { transform: `${over(place, layer)} rotate(8deg)`, opacity: 1, offset: 0.4, easing: "cubic-bezier(0.2, 0.7, 0.4, 1)" },
      { transform: over(place, layer), opacity: 0 },
    ]),
    { duration: 1500, fill: "both" },
  );
