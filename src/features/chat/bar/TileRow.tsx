import { type ReactNode, useState } from "react";
import css from "./TileRow.module.css";

interface Tile {
  label: string;
  picture: ReactNode;
  act(): unknown;
}

export const TileRow = ({ tiles }: { tiles: readonly Tile[] }) => (
  <div className={css.row}>
    {tiles.map((tile, index) => (
      <TileButton key={`${index} ${tile.label}`} {...tile} />
    ))}
  </div>
);

/** Stands dimmed while the service still has to answer. */
function TileButton({ label, picture, act }: Tile) {
  const [busy, setBusy] = useState(false);
  const tap = async () => {
    setBusy(true);
    try {
      await act();
    } finally {
      setBusy(false);
    }
  };
  return (
    <button type="button" aria-busy={busy} onClick={tap}>
      <span>{picture}</span>
      {label}
    </button>
  );
}
