import type { ReactNode } from "react";
import css from "./TileRow.module.css";

interface Tile {
  label: string;
  picture: ReactNode;
  act(): unknown;
}

export const TileRow = ({ tiles }: { tiles: readonly Tile[] }) => (
  <div className={css.row}>
    {tiles.map(({ label, picture, act }, index) => (
      <button key={`${index} ${label}`} type="button" onClick={() => act()}>
        <span>{picture}</span>
        {label}
      </button>
    ))}
  </div>
);
