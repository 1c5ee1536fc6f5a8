/*
 * Draws a row of picture buttons for the panels of the bar. The caller supplies what each tile
 * does, and the tile follows its progress.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useAsyncAction } from "../../../kit/loading/useAsyncAction";
import css from "./TileRow.module.css";

interface Tile {
  label: string;
  picture: ReactNode;
  /**
   * Return the promise of longer work, so that the tile can stay busy until it ends.
   */
  act(): unknown;
}

export const TileRow = ({ tiles, large }: { tiles: readonly Tile[]; large?: boolean }) => (
  <div className={css.row} data-large={large}>
    {tiles.map((tile, index) => (
      <TileButton key={`${index} ${tile.label}`} {...tile} />
    ))}
  </div>
);

/** A button of the row, dimmed while its action runs. */
const TileButton = observer(function TileButton({ label, picture, act }: Tile) {
  // Held per button, so a running action dims its own tile and not the whole row.
  const { busy, run } = useAsyncAction();
  return (
    <button type="button" aria-busy={busy} onClick={() => run(act)}>
      <span>{picture}</span>
      {label}
    </button>
  );
});
