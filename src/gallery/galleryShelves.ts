import type { ComponentType } from "react";

/** What a `NAME.shelf.tsx` in this folder exports. */
interface Shelf {
  title: string;
  Show: ComponentType;
}

const files = import.meta.glob<Shelf>("./*.shelf.tsx");

/** Components of the kit in their states, by the name of their file. */
export const galleryShelves = Object.fromEntries(
  Object.entries(files).map(([path, load]) => [path.slice("./".length, -".shelf.tsx".length), load]),
);
