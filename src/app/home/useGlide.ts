import { type RefObject, useLayoutEffect, useRef } from "react";
import { motionLevel } from "../../toolkit/motionLevel";

type Point = { x: number; y: number };

const isInView = (element: HTMLElement) => {
  const { top, bottom } = element.getBoundingClientRect();
  return bottom > 0 && top < innerHeight;
};

/** When `items` change, the children of the list glide to their new places, and new ones pop up. */
export function useGlide(list: RefObject<HTMLElement | null>, items: unknown) {
  const places = useRef(new Map<Element, Point>());

  useLayoutEffect(() => {
    const children = [...(list.current?.children ?? [])] as HTMLElement[];
    const before = places.current;
    places.current = new Map(children.map((child) => [child, { x: child.offsetLeft, y: child.offsetTop }]));
    if (!before.size || motionLevel() !== "all") return;
    for (const child of children.filter(isInView)) {
      const [from, to] = [before.get(child), places.current.get(child) as Point];
      if (!from) child.animate({ scale: [0.8, 1.03, 1], opacity: [0, 1, 1] }, { duration: 240, easing: "ease-out" });
      else if (from.x !== to.x || from.y !== to.y) {
        const way = `${from.x - to.x}px ${from.y - to.y}px`;
        child.animate({ translate: [way, "0px 0px"] }, { duration: 280, easing: "cubic-bezier(.32,.72,0,1)" });
      }
    }
  }, [items]);
}
