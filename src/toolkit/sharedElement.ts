import { motionLevel } from "./motionLevel";

/** Marks a picture that moves over to the next screen: `<img {...sharedElementProps(address)}>`. */
export const sharedElementProps = (key: string) => ({ "data-flight": key });

const placeOf = (key: string) =>
  [...document.querySelectorAll<HTMLElement>("[data-flight]")].findLast(({ dataset }) => dataset.flight === key);

/** The URL of the small picture, in the size that the browser has chosen for it. */
export const sharedImageSrc = (key: string) => placeOf(key)?.querySelector("img")?.currentSrc;

/** Moves the large picture in from the place of the small one, or back. Without a small one nothing moves. */
export function animateSharedElement(large: HTMLElement, key: string, way: "in" | "out") {
  const [from, to] = [placeOf(key)?.getBoundingClientRect(), large.getBoundingClientRect()];
  if (!from?.width || !to.width || motionLevel() !== "all") return;
  const width = Math.min(to.width, (to.height * from.width) / from.height);
  const x = from.left + from.width / 2 - to.left - to.width / 2;
  const y = from.top + from.height / 2 - to.top - to.height / 2;
  const small = { transform: `translate(${x}px, ${y}px) scale(${from.width / width})` };
  large.animate(way === "in" ? [small, {}] : [{}, small], {
    duration: way === "in" ? 280 : 187,
    easing: "cubic-bezier(.32,.72,0,1)",
    fill: way === "in" ? "none" : "forwards",
    id: "way",
  });
}
