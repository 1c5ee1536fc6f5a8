import { startTransition, useState } from "react";

/** How many rows are drawn at first, and added each time the reader comes near their end. */
export const rowsPerStep = 24;

interface Place<Line> {
  /** The newest row when the reader scrolled up. Later ones are held back. Undefined while the reader is at the newest. */
  last?: Line | undefined;
  /** How many rows are drawn, and how many below them are not. */
  drawn: number;
  below: number;
}
const atNewest = { drawn: rowsPerStep, below: 0 };

/** The place of a reader in a long list, and the rows that are drawn there: from `start` to `end`. */
export function useRowWindow<Line>(lines: readonly Line[]) {
  const [place, setPlace] = useState<Place<Line>>(atNewest);
  const [known, setKnown] = useState(lines);
  const { last, drawn, below } = place;
  if (lines !== known) {
    setKnown(lines);
    if (last && !lines.includes(last)) {
      const other = known.slice(0, known.indexOf(last)).findLast((line) => lines.includes(line));
      setPlace(other ? { ...place, last: other } : atNewest);
    }
  }

  /** The end of the rows that may be drawn. Later ones arrived while the reader was scrolled up. */
  const newest = last ? lines.lastIndexOf(last) + 1 : lines.length;
  const end = Math.max(Math.min(newest, rowsPerStep), newest - below);
  const start = Math.max(0, end - drawn);

  const toNewest = () => setPlace(atNewest);
  /** Holds back new rows, so that those in view stay in place. */
  const stay = () => setPlace((place) => (place.last ? place : { ...place, last: lines.at(-1) }));
  /** Shows new rows again, once the reader is back at the newest one. */
  const letGo = () => setPlace(({ last: _, ...place }) => (place.below ? atNewest : place));
  const drawFrom = (from: number, to: number) => {
    const [up, down] = [start - from, to - end];
    startTransition(() =>
      setPlace((place) => {
        if (last && !place.last) return place; // the reader has returned to the newest row meanwhile
        return { ...place, drawn: Math.max(rowsPerStep, place.drawn + up + down), below: Math.max(0, place.below - down) };
      }),
    );
  };
  return { last, drawn, newest, start, end, toNewest, stay, letGo, drawFrom };
}

export type RowWindow<Line> = ReturnType<typeof useRowWindow<Line>>;
