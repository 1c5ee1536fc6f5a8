import { motionLevel } from "./motionLevel";

/** `<img {...flies(address)}>`: a screen that shows the same thing large lets it fly there from here. */
export const sharedElementProps = (key: string) => ({ "data-flight": key });

const placeOf = (key: string) =>
  [...document.querySelectorAll<HTMLElement>("[data-flight]")].findLast(({ dataset }) => dataset.flight === key);

/** What is drawn small at the place that a thing flies from. */
export const sharedImageSrc = (key: string) => placeOf(key)?.querySelector("img")?.currentSrc;

/** The large one, fitted into its box, starts where the small one lies, or ends there. Without a small one nothing flies. */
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
