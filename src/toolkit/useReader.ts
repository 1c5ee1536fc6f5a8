import { startTransition, useState } from "react";

/** So many lines are drawn at first, and more with each step of the reader. */
export const rowsPerStep = 24;

interface Place<Line> {
  /** The newest line when he went up; those that come later wait. None while he is there. */
  last?: Line | undefined;
  /** How many lines are drawn, and how many after them are not. */
  drawn: number;
  below: number;
}
const atNewest = { drawn: rowsPerStep, below: 0 };

/** Where somebody reads among many lines, and which of them are drawn for him: from `start` to `end`. */
export function useReader<Line>(lines: readonly Line[]) {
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

  /** Those after it came while he was away. */
  const newest = last ? lines.lastIndexOf(last) + 1 : lines.length;
  const end = Math.max(Math.min(newest, rowsPerStep), newest - below);
  const start = Math.max(0, end - drawn);

  const toNewest = () => setPlace(atNewest);
  /** What he sees stays, whatever comes. */
  const stay = () => setPlace((place) => (place.last ? place : { ...place, last: lines.at(-1) }));
  /** He stands at the newest line: the next ones may come. */
  const letGo = () => setPlace(({ last: _, ...place }) => (place.below ? atNewest : place));
  const drawFrom = (from: number, to: number) => {
    const [up, down] = [start - from, to - end];
    startTransition(() =>
      setPlace((place) => {
        if (last && !place.last) return place; // he has gone back meanwhile
        return { ...place, drawn: Math.max(rowsPerStep, place.drawn + up + down), below: Math.max(0, place.below - down) };
      }),
    );
  };
  return { last, drawn, newest, start, end, toNewest, stay, letGo, drawFrom };
}

export type Reader<Line> = ReturnType<typeof useReader<Line>>;
